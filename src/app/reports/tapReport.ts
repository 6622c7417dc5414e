import { indexForTracking } from '@/utils/ordinals'
import { tracker } from './tracking'

export interface Tap {
  type: 'icon' | 'flow'
  /** The group of elements, and its position on the page: "ball", "01". */
  module: string
  position: string
  /** The position in the group, starting at 0. */
  index: number
  name: string
  /** The address of the page that it opens. */
  link: string
}

/** Reports what pages show, and what the user taps there. */
export const resourceTracker = () => tracker('resource')

/** Reports a tap on something that leads to another page. Returns its id in the event. */
export function reportTap({ type, module, position, index, name, link }: Tap): string {
  const id = `${module}_${position}_${indexForTracking(index)}`
  resourceTracker().track('act', {
    resource_type: type,
    resource_module: module,
    resource_id: id,
    resource_name: name,
    page: 1,
    rank: index + 1,
    next_page_url: link,
    next_page_title: name,
  })
  return id
}
