import { isText, recordOf } from './shapes'

/** The message with which a site asks the app to open a page. All other messages go to the page that shows the site. */
export const isPageRequest = recordOf<{ openPage: string }>({ openPage: isText })
