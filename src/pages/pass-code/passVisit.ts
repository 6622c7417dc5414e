import { passTracker } from '@/app/gate/passTracker'
import { isTextRecord } from '@/platform/shapes'
import { storage } from '@/platform/storage'

interface Visit {
  isByFloor: boolean
  /** The app was opened with the pass code's shortcut on the home screen. */
  isFromShortcut: boolean
}

/** Starts the events of a visit to the pass code, without fields of other pages. */
export function beginVisit({ isByFloor, isFromShortcut }: Visit): void {
  const fields = passTracker.eventData
  for (const name of Object.keys(fields)) if (name !== 'owner') fields[name] = undefined
  const source = storage.read('QRCODE_TRACK_SOURCE', isTextRecord)
  Object.assign(fields, {
    source_type: isFromShortcut ? 'shortcut' : (source?.source_type ?? ''),
    source_name: source?.source_name ?? '',
    source_id: source?.source_id ?? '',
    scene: isByFloor ? 2 : 1,
    code_type: 1,
    code_info: 1,
    character_type: 1,
    item_num: 0,
    common_item_num: 0,
    show_time: '',
    item_list_name: '',
    fail_reason: '',
    entry_item_name: '',
  })
  passTracker.track('show')
}

/** Reports what the pass opens: the user's buildings at the site, or their floors. */
export function trackPlaces(names: string[], defaults: number): void {
  Object.assign(passTracker.eventData, {
    item_list_name: names,
    item_num: names.length,
    common_item_num: defaults,
  })
}
