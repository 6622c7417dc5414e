/** Shown in place of an amount or a date that a service hasn't sent. */
export const UNKNOWN = '-'
