import { TrackFactory } from './tracking'

/** All pages that show a pass report through one tracker, whose fields stay from page to page. */
export const passTracker = TrackFactory.getInstance('show_qr_code', {}, false, true, undefined, false)
