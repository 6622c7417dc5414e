import { computed, shallowRef } from 'vue'
import {
  getCarouselDefaultAPI,
  getHomePageSettingAPI,
  lastHomePageSetting,
  updateCardPositionId,
  type CmsCard,
  type CmsPageSetting,
} from '@/apis/cms'
import { useLoad, type Load } from '@/app/page/useLoad'
import { soon } from '@/app/soon'
import { whenIdle } from '@/platform/runtime'
import { useAppStore } from '@/store/app'
import { hasAdvertisement, homePageOf, type HomePage } from './homePage'

const getHome = (lbsId: string) => getHomePageSettingAPI({ lbsId, pageType: 'homepage' })

/** The home page of a site that is still loading. */
let ahead: { lbsId: string; home: ReturnType<typeof getHome> } | undefined

/**
 * Requests the home page before the site is loaded, because the id is enough for it. Runs after the tab bar is drawn: on
 * a slow phone, an earlier response would delay the bar.
 */
export function askAhead(lbsId: string): void {
  whenIdle(() => {
    ahead = { lbsId, home: getHome(lbsId) }
    // The home tab then requests it again.
    ahead.home.catch(() => (ahead = undefined))
  })
}

function takeHome(lbsId: string): ReturnType<typeof getHome> {
  const asked = ahead
  ahead = undefined
  return asked?.lbsId === lbsId ? asked.home : getHome(lbsId)
}

/** The current site's home page: first from the cache, then the latest one. */
export function useHomePage() {
  const store = useAppStore()

  let carousel: CmsCard | undefined

  /** Returns what a home page without advertisements shows, if it can be loaded. */
  async function defaultCarousel(): Promise<CmsCard[]> {
    const card = carousel ? undefined : await getCarouselDefaultAPI().catch(() => undefined)
    if (card?.data.images.length) carousel = { ...card, type: 'carousel' }
    return carousel ? [carousel] : []
  }

  const last = computed(() => {
    const pages = lastHomePageSetting({ lbsId: store.lbsDefault.id, pageType: 'homepage' })
    return pages && numbered(pages)
  })

  /** Shown below the failure if the home page was never loaded before. */
  const spare = shallowRef<CmsCard[]>([])

  async function askPages(): Promise<CmsPageSetting[]> {
    try {
      return await takeHome(store.lbsDefault.id)
    } catch (failure) {
      if (!today.data && !last.value) void defaultCarousel().then((cards) => (spare.value = cards))
      throw failure
    }
  }

  const today: Load<HomePage> = useLoad(
    async () => {
      const known = today.data
      const page = numbered(await askPages())
      if (!hasAdvertisement(page)) {
        // A late carousel shows on the next visit.
        let cards: CmsCard[] = []
        await soon(defaultCarousel(), (found) => (cards = found))
        page.cards = [...page.cards, ...cards]
      }
      if (!known) return page
      // Only draws the cards again if something has changed.
      const isNew = JSON.stringify(page.cards) !== JSON.stringify(known.cards)
      return isNew ? { ...known, cards: page.cards } : known
    },
    () => store.lbsDefault.id,
  )

  return { today, page: computed(() => today.data ?? last.value), spare }
}

function numbered(pages: CmsPageSetting[]): HomePage {
  updateCardPositionId(pages)
  return homePageOf(pages)
}
