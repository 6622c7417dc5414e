import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { useThemeStore } from '@/store/theme'
import { restoreSite } from './savedSite'

const site = {
  lbs: { id: '1201', name: '溪山雅苑', projectId: '120', format: 'RESIDENCE', brand: { id: '10' } },
  city: { name: '杭州' },
  project: { id: '120', name: '溪山雅苑' },
}

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
  storage.write('DEFAULT_LBS', site)
})

test('the app starts with the colours and features of the last site', () => {
  storage.write('DEFAULT_LBS_ID', '1201')
  storage.write('ACCESS_FORM', {})
  storage.write('SITE_OFFERS', { lockerSwitch: false })
  expect(restoreSite()).toBe(true)
  expect(useAppStore()).toMatchObject({
    lbsId: '1201',
    lbsDefault: site.lbs,
    currentFormat: 'residence',
    applicationConfiguration: { accessPermitSwitch: true, lockerSwitch: false },
  })
  expect(useThemeStore().themeName).toBe('residence')
})

test.each([undefined, '1001'])("the record of a site isn't used if the stored id is %s", (id) => {
  if (id) storage.write('DEFAULT_LBS_ID', id)
  expect(restoreSite()).toBe(false)
  expect(useAppStore().lbsDefault.id).toBe('')
})

test.each([7, 'text', [], {}, { lbs: {} }, { lbs: site.lbs }, { ...site, lbs: { id: '1201' } }])(
  "a record of the wrong type isn't used: %j",
  (record) => {
    storage.write('DEFAULT_LBS_ID', '1201')
    storage.write('DEFAULT_LBS', record)
    expect(restoreSite()).toBe(false)
  },
)
