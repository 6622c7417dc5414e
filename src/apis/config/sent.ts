/** A record as a service sends it: empty fields may be missing, except those that identify it. */
export type Sent<Fields, Key extends keyof Fields> = Pick<Fields, Key> & Partial<Fields>
