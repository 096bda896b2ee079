/** Answers everybody: who gets this has reached the server. */
export const greetingPath = '/vetra/WelcomeMsgServlet?action=WELCOMEMSG'
