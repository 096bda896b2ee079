import { texts } from '../../../kit/texts/language.ts'
import { text as room } from '../texts.ts'

/** The choice of application and site, and the way to the first page, come after the sign-in. The login form does without these, and is there sooner. */
export const text = {
  ...room,
  ...texts({
    options: ['Zyn Options', 'Разделы'],
    noDescription: ['(No description available)', '(Нет описания)'],
    siteException: ['Exception :: while set site code of current loging user [{}]', 'Площадка не выбрана [{}]'],
    nextPageException: ['While call to next proocess {}', 'Ошибка при переходе дальше: {}'],
    dashboardException: ['ERROR: Error while creating dashboard: {}', 'Ошибка: панель показателей не открыта: {}'],
    landingException: ['Exception in proceedToNextPanel [{}]', 'Первая страница не открыта [{}]'],
    site: ['Site', 'Площадка'],
    no: ['No', 'Нет'],
    applications: ['Zyn Application', 'Приложения'],
    sites: ['Sites', 'Площадки'],
    loadingApplications: ['Loading application list', 'Загрузка списка приложений'],
    loadingApplication: ['Loading application information', 'Загрузка сведений о приложении'],
    noApplications: ['No Applications associated to this user!', 'Этому пользователю не назначено ни одного приложения!'],
    noSites: [
      'You have no access to any site. Please contact administrator',
      'У вас нет доступа ни к одной площадке. Обратитесь к администратору',
    ],
    networkNeeded: [
      'This device has no application for you yet. Sign in once where there is a network.',
      'На этом устройстве ещё нет вашего приложения. Войдите один раз там, где есть сеть.',
    ],
    connectionExists: [
      'Connection to this server already existing on application list, tap on the connection to login to the application',
      'Такое подключение уже есть в списке приложений. Нажмите на него, чтобы войти',
    ],
    applicationsNotSent: ['Exception in launchAllApps : {}', 'Список приложений не загружен. {}'],
    applicationsException: ['Exception in lauchapps: main[{}]', 'Ошибка в списке приложений [{}]'],
    descriptionNotSent: ['Exception in lauchapps : getting application description : {}', 'Сведения о приложении не загружены. {}'],
    labelsNotSent: ['Exception in fetching display details from application.xml : {}', 'Названия не загружены. {}'],
    loginNotSent: ['Exception in getting response: MZLOGIN/requestServer() :{}', 'Приложение не открыто. {}'],
    applicationException: ['Exception in requestServer[{}]', 'Ошибка при открытии приложения [{}]'],
    labelsException: ['Exception in getDisplayLabels[{}]', 'Ошибка в сведениях о приложении [{}]'],
    sitesNotSent: ['Exception in drawNoOfSites : {}', 'Список площадок не загружен. {}'],
    sitesException: ['Exception :: while drawing the no of sites of login user [{}]', 'Ошибка в списке площадок [{}]'],
    oneOfSites: ['One of {} sites', 'Всего площадок: {}'],
    makeDefault: ['Would you like this to be default application?', 'Открывать это приложение по умолчанию?'],
    yes: ['Yes', 'Да'],
  }),
}
