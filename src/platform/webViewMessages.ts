import { isText, recordOf } from './shapes'

/** What a shown site posts to have a page of the app opened. All else that it posts is for the page around it. */
export const isPageRequest = recordOf<{ openPage: string }>({ openPage: isText })
