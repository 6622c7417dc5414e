/** As `fetch`. Who wants a file says so: phones hand it over in another way than texts. */
export type WebFetch = (url: string, init: RequestInit, content?: 'text' | 'file') => Promise<Response>

export const webFetch: WebFetch = (url, init) => fetch(url, init)
