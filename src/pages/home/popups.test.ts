import { expect, test } from 'vitest'
import type { PopupAdvertisement } from '@/apis/cms'
import { popupId } from './popups'

test('an advertisement that has changed gets a new id', () => {
  const popup = { image: { id: 'i' }, linkInfo: { linkType: 'custom', link: '/a' } } as PopupAdvertisement
  expect(popupId('1001', { updateTime: 'u' }, popup)).toBe('1001-i-custom-/a-u-null')
  expect(popupId('1001', { updateTime: 'u' }, { ...popup, activeShowTime: ['s', 'e'] })).toBe(
    '1001-i-custom-/a-u-s-e',
  )
})
