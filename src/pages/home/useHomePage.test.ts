import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { getCarouselDefaultAPI, getHomePageSettingAPI, type CmsCard } from '@/apis/cms'
import { useAppStore } from '@/store/app'
import { askAhead, useHomePage } from './useHomePage'

vi.mock('@/apis/cms', async (load) => ({
  ...(await load<object>()),
  getHomePageSettingAPI: vi.fn(),
  getCarouselDefaultAPI: vi.fn(),
}))

const balls = { type: 'balls', data: [] }
const banner = (title: string) => ({ type: 'banner', data: { title } })

const answer = (...cards: object[]) =>
  vi
    .mocked(getHomePageSettingAPI)
    .mockResolvedValueOnce([{ pageType: 'homePage', cards: cards as CmsCard[] }])

function home() {
  const home = effectScope().run(useHomePage)!
  return { ...home, types: () => home.page.value?.cards.map(({ type }) => type).join() }
}

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
  useAppStore().lbsDefault.id = '1'
})

test('while the home page is shown, only changed advertisements are drawn again; a failure changes nothing', async () => {
  const { page, today, types } = home()
  answer({ type: 'header', data: { mode: 'sticky' } }, balls, banner('old'))
  await today.load()
  expect(page.value).toMatchObject({ mode: 'sticky', balls: { positionId: '02' } })
  const first = page.value

  answer({ type: 'header', data: { mode: 'hidden' } }, balls, banner('old'))
  await today.load()
  expect(page.value).toBe(first)

  answer(banner('new'), balls)
  await today.load()
  expect(page.value).toMatchObject({ mode: 'sticky', balls: { positionId: '02' } })
  expect(types()).toBe('banner,balls')

  vi.mocked(getHomePageSettingAPI).mockRejectedValueOnce({ code: '1' })
  await today.load()
  expect(types()).toBe('banner,balls')
  expect(getCarouselDefaultAPI).not.toHaveBeenCalled()
})

test('the home page of a site that is still loading is requested once', async () => {
  answer(balls, banner('new'))
  askAhead('1')
  await vi.waitFor(() => expect(getHomePageSettingAPI).toHaveBeenCalled())
  const { today, types } = home()
  await today.load()
  expect(types()).toBe('balls,banner')
  expect(getHomePageSettingAPI).toHaveBeenCalledOnce()
})

test('a home page whose early request has failed is requested again', async () => {
  vi.mocked(getHomePageSettingAPI).mockRejectedValueOnce({ code: '1' })
  askAhead('1')
  await vi.waitFor(() => expect(getHomePageSettingAPI).toHaveBeenCalled())
  answer(balls, banner('new'))
  const { today, types } = home()
  await today.load()
  expect(types()).toBe('balls,banner')
})

test('a home page without advertisements shows the default carousel, which is requested until it loads', async () => {
  const { today, types } = home()
  answer(balls)
  vi.mocked(getCarouselDefaultAPI).mockRejectedValueOnce({})
  await today.load()
  expect(types()).toBe('balls')

  for (let visit = 0; visit < 2; visit += 1) {
    answer(balls)
    vi.mocked(getCarouselDefaultAPI).mockResolvedValue({ data: { images: [{}] } } as never)
    await today.load()
    expect(types()).toBe('balls,carousel')
  }
  expect(getCarouselDefaultAPI).toHaveBeenCalledTimes(2)
})

test("if a home page can't be loaded at the first visit, the default carousel is shown below the failure", async () => {
  const { today, page, spare } = home()
  vi.mocked(getHomePageSettingAPI).mockRejectedValue({ code: '1' })
  vi.mocked(getCarouselDefaultAPI).mockResolvedValue({ data: { images: [{}] } } as never)
  await today.load()
  expect(today.status).toBe('failed')
  expect(page.value).toBeUndefined()
  await vi.waitFor(() => expect(spare.value.map(({ type }) => type)).toEqual(['carousel']))
})

test('a late response for the former site is ignored', async () => {
  const { today, types } = home()
  let arrive: (pages: never[]) => void = () => {}
  vi.mocked(getHomePageSettingAPI).mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)))
  const former = today.load()
  answer(balls, banner('here'))
  useAppStore().lbsDefault.id = '2'
  await nextTick()
  await vi.waitFor(() => expect(types()).toBe('balls,banner'))
  arrive([])
  await former
  expect(types()).toBe('balls,banner')
})
