import { tracker } from '../reports/tracking'

/** Shared by all pages that show a pass. It keeps its fields from page to page. */
export const passTracker = tracker('show_qr_code')
