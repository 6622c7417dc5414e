import { expect, test } from 'vitest'
import type { AuthorizedRoom, RoomResident } from '@/apis/residence'
import { actionsFor, managedRooms, type ResidentAction } from './residents'

const resident = (status: RoomResident['status'], authorizer: number, auditType = 'APARTMENT') =>
  ({ status, authorizer, auditType, mobile: 'theirs' }) as RoomResident

test.each<[who: string, resident: RoomResident, level: number, actions: ResidentAction[]]>([
  ['a plain resident sees for another', resident(2, 0), 0, []],
  ['an authorised one sees for a plain one', resident(2, 0), 1, ['delete', 'authorize']],
  ['an authorised one sees for another', resident(2, 1), 1, []],
  ['an owner sees for an authorised one', resident(2, 1), 2, ['delete', 'withdraw']],
  ['an owner sees for another', resident(2, 2), 2, []],
  ['an owner sees for a disabled one', resident(3, 0), 2, ['delete']],
  ['an authorised one sees for a pending owner', resident(1, 2), 1, ['reject', 'approve']],
  ['an authorised one sees for a family member', resident(1, 0, 'FAMILY_MEMBERS'), 1, ['deleteFamily']],
])('the buttons that %s', (_, other, level, actions) => {
  expect(actionsFor(other, level, 'own')).toEqual(actions)
})

test("users can't manage themselves, but they can manage the family members that they have added", () => {
  expect(actionsFor(resident(2, 0), 2, 'theirs')).toEqual([])
  expect(actionsFor(resident(2, 0, 'FAMILY_MEMBERS'), 2, 'theirs')).toEqual(['deleteFamily'])
})

test('an owner who is also the tenant manages the home once, as its owner', () => {
  const room = (roomNumber: string, authorizer: number) => ({ roomNumber, authorizer }) as AuthorizedRoom
  const rooms = [room('a', 0), room('b', 1), room('c', 1), room('b', 2)]
  expect(managedRooms(rooms)).toEqual([room('b', 2), room('c', 1)])
})
