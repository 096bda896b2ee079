import type { StoredConnection } from './connections/StoredConnection.ts'

/** The ways to the server's accepting a user. `again` tells it of the application that he has chosen. */
export type Road = 'connection form' | 'plain form' | 'one-time code' | 'again'

/** Why a sign-in went no further: what the user is told, unless he knows, and the field that it speaks of. */
export interface Stop {
  message?: string
  field?: 'userId' | 'password' | 'server' | 'mobile'
}

/** What a sign-in has found out so far: each step reads what the steps before it have written. */
export interface SignIn {
  road: Road
  userId: string
  /** Protocol and server; every path of the road is appended to it. */
  serverUrl: string
  /** The digest of the password. */
  digest: string
  deviceId: string
  /** The address of the accepted login request; holds the digest, so it is kept in the protected store only. */
  authenticateUrl: string
  /** What the user may do, where his site says nothing of it. */
  profileId: string
  /** The page to land on, when the start names one. */
  landing: string
  hosted: boolean
  /** Adds or changes a stored connection: the same one may not be stored twice. */
  connection?: 'new' | 'edit'
  /** The user has just signed out himself, and whether his server has heard of it: nothing signs him in again unless he wants it. */
  left?: 'heard' | 'unheard'
  /** Answered from an earlier sign-in's reply, for want of a network. */
  offline: boolean
  /** The connection as it will be stored. */
  record: StoredConnection
}

const fresh = (): SignIn => ({
  road: 'connection form',
  userId: '',
  serverUrl: '',
  digest: '',
  deviceId: '',
  authenticateUrl: '',
  profileId: '',
  landing: '',
  hosted: false,
  connection: undefined,
  left: undefined,
  offline: false,
  record: {},
})

export const signIn: SignIn = fresh()

/** A new login screen starts from nothing. */
export const beginSignIn = (given: Partial<SignIn>): void => void Object.assign(signIn, fresh(), given)
