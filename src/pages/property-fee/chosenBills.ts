import type { PricedBill } from '@/apis/billing'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'

/*
 * What the bill list hands to the order page. Once an order is made of it, only the order's number is left, so that a
 * reload finds that order and can't make another one.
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
