import { beforeAll, expect, test } from 'vitest'
import { RoleFormat } from '@/environment/formats'
import { initLang } from '@/lang'
import { certifiedTenant, rangeOfPassage } from './voucher'

beforeAll(() => initLang('zh'))

test.each([
  ['远帆科技', '远帆科技（上海）有限公司', '远帆科技'],
  ['', '远帆科技上海公司', '远帆科技**公司'],
  ['', '远帆科技公司', '远帆科技**公司'],
  ['', '一页书店吧', '一页书店吧'],
  ['', '', ''],
])(
  'a tenant with the short name "%s" and the brand "%s" is shown as "%s"',
  (simpleName, brandName, shown) => {
    expect(certifiedTenant({ simpleName, brandName })).toBe(shown)
  },
)

const { OFFICE, APARTMENT, RETAIL } = RoleFormat

test.each([
  ['2001', OFFICE, false, true, '闸机，电梯，Zephra Space'],
  ['1', OFFICE, true, true, '闸机，电梯，行政卫'],
  ['1', OFFICE, true, false, '闸机，电梯'],
  ['1', OFFICE, false, true, '闸机，行政卫'],
  ['1', APARTMENT, true, true, '闸机，电梯'],
  ['1', APARTMENT, false, true, '门禁'],
  ['1', RETAIL, true, true, ''],
])(
  'a pass for site %s (%s, by floor: %s, washroom: %s) opens: %s',
  (lbsId, format, isByFloor, hasWashroom, range) => {
    expect(rangeOfPassage({ lbsId, format, isByFloor, hasWashroom })).toBe(range)
  },
)
