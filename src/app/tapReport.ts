import { tracker } from '@/app/tracking'
import { indexForTracking } from '@/utils/ordinals'

export interface Tap {
  type: 'icon' | 'flow'
  /** The group of things that it belongs to, and the group's place on the page: "ball", "01". */
  module: string
  position: string
  /** Its place in the group, from 0. */
  index: number
  name: string
  /** Address of the page that it opens. */
  link: string
}

/** Tells what pages show and what is tapped there. */
export const resourceTracker = () => tracker('resource')

/** Tells the analytics service of a tap on something that leads to another page. Answers its id there. */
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
