import { expect, test } from 'vitest'
import { badgeText } from './badgeText'

test.each([
  [0, ''],
  [9, '9'],
  [99, '99'],
  [100, '...'],
])('%i unread messages are shown as "%s"', (count, badge) => expect(badgeText(count)).toBe(badge))
