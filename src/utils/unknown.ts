/** Stands where a service hasn't said how much or when. */
export const UNKNOWN = '-'
