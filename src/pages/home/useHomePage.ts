import { computed, shallowRef } from 'vue'
import {
  getCarouselDefaultAPI,
  getHomePageSettingAPI,
  lastHomePageSetting,
  updateCardPositionId,
  type CmsCard,
  type CmsPageSetting,
} from '@/apis/cms'
import { useLoad, type Load } from '@/app/useLoad'
import { whenIdle } from '@/platform/runtime'
import { useAppStore } from '@/store/app'
import { hasAdvertisement, homePageOf, type HomePage } from './homePage'

const getHome = (lbsId: string) => getHomePageSettingAPI({ lbsId, pageType: 'homepage' })

/** That of a site which is on its way itself. */
let ahead: { lbsId: string; home: ReturnType<typeof getHome> } | undefined

/** The id of a site is enough to ask for its home. On a slow phone an answer that came before would hold up the tab bar. */
export function askAhead(lbsId: string): void {
  whenIdle(() => {
    ahead = { lbsId, home: getHome(lbsId) }
    // Whoever shows the home then asks anew.
    ahead.home.catch(() => (ahead = undefined))
  })
}

function takeHome(lbsId: string): ReturnType<typeof getHome> {
  const asked = ahead
  ahead = undefined
  return asked?.lbsId === lbsId ? asked.home : getHome(lbsId)
}

/** The current site's home: at once as it was at the last visit, and then as it is today. */
export function useHomePage() {
  const store = useAppStore()

  let carousel: CmsCard | undefined

  /** What a home without advertisements shows, when it can be had. */
  async function defaultCarousel(): Promise<CmsCard[]> {
    const card = carousel ? undefined : await getCarouselDefaultAPI().catch(() => undefined)
    if (card?.data.images.length) carousel = { ...card, type: 'carousel' }
    return carousel ? [carousel] : []
  }

  const last = computed(() => {
    const pages = lastHomePageSetting({ lbsId: store.lbsDefault.id, pageType: 'homepage' })
    return pages && numbered(pages)
  })

  /** What stands below the failure of a home that was never seen. */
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
      if (!hasAdvertisement(page)) page.cards = [...page.cards, ...(await defaultCarousel())]
      if (!known) return page
      // While the home stands, only its advertisements change. Those that didn't aren't drawn again.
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
