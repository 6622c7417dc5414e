import { expect, test } from 'vitest'
import { isAtHome, partnerAddress } from './partnerAddress'

const HOME = 'https://partner.example/coupons'

test.each([
  ['its own page', '/pages/index', `${HOME}/pages/index?name=%E6%9E%97%20%26%20%25&id=`],
  ['a page with a query', '/pages/detail?id=7', `${HOME}/pages/detail?id=7&name=%E6%9E%97%20%26%20%25&id=`],
  ['its own page, as a whole', `${HOME}/pages/index`, `${HOME}/pages/index?name=%E6%9E%97%20%26%20%25&id=`],
  ['somebody else', 'https://other.example/pages', 'https://other.example/pages'],
  ['a host put before the path', '@other.example/pages', `${HOME}@other.example/pages`],
  ['a way out of the folder', '/../points/index', `${HOME}/../points/index`],
])('%s', (_, page, address) => {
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
