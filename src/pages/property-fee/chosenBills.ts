import type { PricedBill } from '@/apis/billing'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'

/*
 * The bills that the list passes to the order page. When the order is made, they are replaced by its number, so that a
 * reload finds the order instead of making another one.
 */

const ORDER = 'PROPERTY_PAYMENT_ORDER'

export function chooseBills(bills: readonly PricedBill[]): void {
  storage.remove(ORDER)
  useAppStore().selectedBills = JSON.stringify(bills)
}

export const chosenBills = (): PricedBill[] => JSON.parse(useAppStore().selectedBills || '[]')

export function keepMadeOrder(id: string): void {
  storage.write(ORDER, id)
  useAppStore().selectedBills = ''
}

export const madeOrder = () => storage.read(ORDER, isText) ?? ''
