/*
 * Holds the messages about downloads, unreadable files and scanning, each as a pair with English
 * first and Russian second.
 */
import { texts } from '../../kit/texts/language.ts'

/**
 * A text that ends in a colon and a space gets its detail appended, as in "Scanning failed: No
 * light"; without that space the two would run together.
 */
export const text = texts({
  downloadInProgress: ['Download in progress...', 'Идёт загрузка...'],
  /** Which of how many files, its name and size. */
  downloadingFile: [' Downloading {} files - ( {} ) ', ' Загрузка файла {} - ( {} ) '],
  download: ['Download', 'Загрузить'],
  downloadFailed: ['Fail to download file : ', 'Файл не загружен : '],
  emptyFile: ['The server has sent an empty file.', 'Сервер прислал пустой файл.'],
  otherFile: ['The server has sent something else.', 'Сервер прислал что-то другое.'],
  notReadable: ['These files can’t be read on this phone:', 'Эти файлы не удаётся прочитать на телефоне:'],
  unreadable: ['Its content can’t be read on this phone.', 'Содержимое файла не удаётся прочитать на телефоне.'],
  scanningFailed: ['Scanning failed: ', 'Код не считан: '],
})
