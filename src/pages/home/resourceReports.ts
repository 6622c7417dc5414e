import { getResourceMaterialInfo, type LinkInfo, type WaterfallItem, type WaterfallTab } from '@/apis/cms'
import type { FeatureSource } from '@/app/features/features'
import { resourceTracker } from '@/app/reports/tapReport'
import { indexForTracking } from '@/utils/ordinals'

/*
 * Events of the home page: what the user has seen and tapped.
 */

const TYPES = { ball: 'icon', carousel: 'banner', banner: 'banner', popup: 'popup', waterfall: 'flow' }

export interface Resource {
  module: keyof typeof TYPES
  /** The position on the page: "carousel_03_02". */
  id: string
  name: string
  rank: number
  material: ReturnType<typeof getResourceMaterialInfo>
  /** The tab of the waterfall. */
  tab?: string
}

type Place = Pick<Resource, 'module'> & { positionId: string }

/** Returns the event fields of an entry of a card. `index` is its position. */
export function resourceAt(
  { module, positionId }: Place,
  index: number,
  { title = '', linkInfo }: { title?: string; linkInfo?: LinkInfo },
): Resource {
  return {
    module,
    id: `${module}_${positionId}_${indexForTracking(index)}`,
    name: title,
    rank: index + 1,
    material: getResourceMaterialInfo(linkInfo),
  }
}

/** Returns the event fields of an item of the waterfall. The numbering continues from tab to tab. */
export function itemResource(
  positionId: string,
  tabs: readonly WaterfallTab[],
  tab: number,
  item: WaterfallItem,
): Resource {
  const place = tabs[tab]!.content.indexOf(item)
  const itemsBefore = tabs.slice(0, tab).reduce((sum, { content }) => sum + content.length, 0)
  return {
    module: 'waterfall',
    id: `${tabId(positionId, tab)}_${indexForTracking(place)}`,
    name: item.name,
    rank: itemsBefore + place + 1,
    material: { resource_material_type: item.type?.toLowerCase() ?? '', resource_material_id: item.id },
    tab: tabs[tab]!.name,
  }
}

const tabId = (positionId: string, tab: number) => `waterfall_${positionId}_${indexForTracking(tab)}`

export const reportShown = (resource: Resource) => resourceTracker().track('ask', fieldsOf(resource))

/** All items of a tab are reported together, at the position of the tab. */
export function reportTabShown(positionId: string, tabs: readonly WaterfallTab[], tab: number): void {
  for (const item of tabs[tab]?.content ?? []) {
    reportShown({ ...itemResource(positionId, tabs, tab, item), id: tabId(positionId, tab) })
  }
}

/** `target` is the address that the tap opens; empty if there is none. */
export function reportTapped(resource: Resource, target: string, title: string): void {
  // For pictures, the analytics service expects the address and the position without a separator.
  const isPicture = !['ball', 'waterfall'].includes(resource.module)
  resourceTracker().track('act', {
    ...fieldsOf(resource),
    page: 1,
    rank: resource.rank,
    next_page_url: isPicture ? target + resource.id : target,
    next_page_title: resource.module === 'waterfall' ? resource.name : title,
  })
}

const fieldsOf = ({ module, id, name, material, tab }: Resource) => ({
  resource_type: TYPES[module],
  resource_module: module,
  resource_id: id,
  resource_name: name,
  ...material,
  ...(tab !== undefined && { resource_tab_name: tab }),
})

/** Reports a group of icons as a whole: the balls, or the tab bar. */
export function reportIcons(module: 'ball' | 'bottom_icon', positionId: string): void {
  const id = `${module}_${positionId}`
  resourceTracker().track('ask', { resource_type: 'icon', resource_module: module, resource_id: id })
}

/** Returns where the user came from, for the events of the next page. */
export const sourceOf = ({ id, module }: Resource): FeatureSource => ({
  source_type: '首页',
  source_id: id,
  source_name: module,
})
