import {
  getBrandDetailV2,
  getBuildingDataByIds,
  getLbsDetailAPI,
  getLbsListByProjectId,
} from '@/apis/hiveView'
import { tevGetAutoPointsEntryVerify } from '@/apis/points'
import { t } from '@/lang'
import { whenIdle } from '@/platform/runtime'
import { storage } from '@/platform/storage'
import { useAppStore, type SiteFields } from '@/store/app'
import { soon } from '../soon'
import { applySite, currentSite, fieldsOf, savedSiteId, SITE_OFFERS } from './savedSite'
import { configurationsOf, mergeConfigurations } from './siteFeatures'

/** The sites that the app has loaded, as they were when it left them. */
export const knownSites = new Map<string, SiteFields>()

/** Loads everything that the store contains of a site. `isAwaited` returns false if another site was chosen meanwhile. */
export async function loadSite(
  id: string,
  isVisiting: boolean,
  isAwaited: () => boolean,
): Promise<SiteFields | undefined> {
  const [detail] = await getLbsDetailAPI({ lbsId: id, needCity: 1 })
  if (!detail) return undefined
  const record = fieldsOf(detail)
  // At the very first start, the home shows this site before all its data is there, as soon as the tab bar works. All
  // other pages wait for the rest.
  whenIdle(() => {
    if (currentSite() || !isAwaited()) return
    applySite({ ...record, isPartial: true })
  })
  const { brand, projectId } = detail.lbs
  const buildingIds = [...new Set(detail.buildings.flatMap((building) => building.id || []))]
  const hasBuildings = buildingIds.length > 0
  const [[known], sites, buildings, hasAutoPoints] = await Promise.all([
    getBrandDetailV2({ brandId: brand.id, needProtocolAndPrivacyPolicy: false }),
    getLbsListByProjectId({ projectId }),
    hasBuildings ? getBuildingDataByIds({ buildingIds, onlyBuilding: '0' }) : [],
    hasBuildings && offersAutoPoints(id),
  ])
  if (!known?.brand.id) throw new Error(t('apis.request.error'))
  const open = sites
    .map(({ lbs }) => lbs)
    .filter((lbs) => lbs.projectId === projectId && lbs.enable === 'ENABLE')
  const configurations = configurationsOf(buildings)
  const site = {
    ...record,
    isPartial: false,
    brandDefault: known.brand,
    isVisiting,
    showChangeLbs: open.length > 1,
    currentProjectLbsList: open.map((lbs) => ({ brandId: lbs.brand.id, lbsId: lbs.id, format: lbs.format })),
    applicationConfiguration: mergeConfigurations(configurations, hasAutoPoints),
    buildingApplicationConfigurations: configurations,
    currentLbsBuildings: buildings.flatMap(({ building, applicationConfiguration }) =>
      applicationConfiguration ? building : [],
    ),
  }
  knownSites.set(id, site)
  return site
}

/**
 * Until the points service responds, the site offers what it did last time. A late response counts from the next start:
 * it would move the entries of the home and the account tab under the user's finger.
 */
async function offersAutoPoints(id: string): Promise<boolean> {
  const { lbsDefault, applicationConfiguration } = useAppStore()
  let isOffered = (lbsDefault.id === id && applicationConfiguration.autoPointsSwitch) ?? false
  await soon(tevGetAutoPointsEntryVerify(id), ({ open = false }) => {
    isOffered = open
    // Storage holds the offers of the site that the next start opens.
    if (currentSite() !== id || savedSiteId() !== id) return
    storage.write(SITE_OFFERS, { ...useAppStore().applicationConfiguration, autoPointsSwitch: open })
  })
  return isOffered
}
