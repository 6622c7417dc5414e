import { expect, test } from 'vitest'
import { isAtHome, partnerAddress } from './partnerAddress'

const HOME = 'https://partner.example/coupons'

test.each([
  ['a page of the partner', '/pages/index', `${HOME}/pages/index?name=%E6%9E%97%20%26%20%25&id=`],
  ['a page with a query', '/pages/detail?id=7', `${HOME}/pages/detail?id=7&name=%E6%9E%97%20%26%20%25&id=`],
  [
    'a page of the partner that is given as a whole address',
    `${HOME}/pages/index`,
    `${HOME}/pages/index?name=%E6%9E%97%20%26%20%25&id=`,
  ],
  ['another site', 'https://other.example/pages', 'https://other.example/pages'],
  ['a path that would change the host', '@other.example/pages', `${HOME}@other.example/pages`],
  ['a path that leaves the folder', '/../points/index', `${HOME}/../points/index`],
])('only the partner receives the fields: %s', (_, page, address) => {
  expect(partnerAddress(HOME, page, { name: '林 & %', id: undefined })).toBe(address)
})

test.each([
  ['https://partner.example/coupons', true],
  ['https://partner.example/coupons/pages?x=1', true],
  ['https://partner.example/couponsx', false],
  ['http://partner.example/coupons', false],
  ['https://partner.example:8443/coupons', false],
  ['https://partner.example@other.example/coupons', false],
  ['javascript:alert(1)', false],
  ['', false],
])('%s belongs to the partner: %s', (address, isOwn) => {
  expect(isAtHome(address, HOME)).toBe(isOwn)
})
