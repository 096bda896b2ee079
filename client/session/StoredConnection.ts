/** A connection that the user can come back to, one for each application. */
export type StoredConnection = Partial<
  Record<
    | 'curUser'
    | 'selectedDeviceType'
    | 'currhostUrl'
    | 'curServerIP'
    | 'curUserName'
    | 'selectedAppName'
    | 'curAppDesc'
    | 'appConnOpt'
    | 'curDescrLable'
    | 'selectedSiteCode'
    | 'selectedSiteDescr'
    | 'selectedSiteProfileId',
    string
  >
>
