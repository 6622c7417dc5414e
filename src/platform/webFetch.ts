/** Like `fetch`. `content` says whether a file is expected: phones return files in another way than texts. */
export type WebFetch = (url: string, init: RequestInit, content?: 'text' | 'file') => Promise<Response>

export const webFetch: WebFetch = (url, init) => fetch(url, init)
