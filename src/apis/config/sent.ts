/** A record as a service sends it: what is empty may be missing, except for what tells records apart. */
export type Sent<Fields, Key extends keyof Fields> = Pick<Fields, Key> & Partial<Fields>
