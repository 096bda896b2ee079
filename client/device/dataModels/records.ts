import { ofUser } from '../../../kit/ofUser.ts'
import { readDate } from '../../../kit/texts/dates.ts'
import { type DataModelRecord, readDataModelLog, writeDataModelLog } from '../../../wire/lookups/dataModels.ts'
import { session } from '../../core/session.ts'
import { presentPlace } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

type Records = Map<string, DataModelRecord>
/** Those of another application or site are forgotten with what else was known there: whoever waits keeps the map that he has begun with. */
const records = ofUser((): Records => new Map())
const logKey = (): string => `OFFLINE-DATAMODEL-LOG-${session.user.userID}`

/** The later of two entries of one name counts. */
export function prepareDataModelLogMap(log: string, own = records()): void {
  for (const one of readDataModelLog(log)) own.set(one.dataModelName, one)
}

/** Takes the server's list of the data models that the user may keep from now on. */
export async function replaceLog(log: string): Promise<void> {
  records().clear()
  prepareDataModelLogMap(log)
  await ZynStorage.setItem(logKey(), log)
}

/** Adds what the server says of single data models. */
export async function mergeIntoLog(details: string): Promise<void> {
  const [own, key, place] = [records(), logKey(), presentPlace()]
  await loadRecords()
  prepareDataModelLogMap(details, own)
  await ZynStorage.setItem(key, writeDataModelLog([...own.values()]), place)
}

/** Reads the list that was kept: after a sign-in without a network there is no other. */
export async function loadRecords(): Promise<void> {
  const own = records()
  if (!own.size) prepareDataModelLogMap(await ZynStorage.getItem(logKey()), own)
}

/** Whether a date is over. A date that can't be read never is, for it must keep nobody from his work. */
export function hasExpired(date: string): boolean {
  const { applDateTime, applDateTimeFormat } = session.server
  const end = readDate(date, applDateTime) ?? readDate(date, applDateTimeFormat)
  return end !== undefined && end.getTime() <= Date.now()
}

/** Whether the server lets a data model be used. Each copy has a date of its own besides. */
export const checkValidity = (name: string): boolean => !hasExpired(records().get(name)?.expiraryDate ?? '')

/** Whether the server has a data model of this name for the user. */
export async function isDataModel(name: string): Promise<boolean> {
  await loadRecords()
  return records().has(name)
}

export const expiredNames = (): string[] => [...records().keys()].filter((name) => !checkValidity(name))

/** Until when a log lets a data model be used; empty for as long as anybody likes. */
export const expiryIn = (log: string, name: string): string =>
  readDataModelLog(log).findLast(({ dataModelName }) => dataModelName === name)?.expiraryDate ?? ''

/** A file is named after its data model; a "/" can't stand in its name. */
export const modelOfFile = (file: string): string => file.replaceAll('~', '/')
export const getFormatOfFile = (file: string): string => records().get(modelOfFile(file))?.format ?? ''
