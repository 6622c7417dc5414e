import { tracker } from './tracking'

/** All pages that show a pass report through one tracker, whose fields stay from page to page. */
export const passTracker = tracker('show_qr_code')
