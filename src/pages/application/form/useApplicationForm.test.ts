import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { createApp } from 'vue'
import type { Tenant } from '../tenants'
import { useApplicationForm } from './useApplicationForm'

test('rooms that were chosen for one company are not kept for another', () => {
  setActivePinia(createPinia())
  const tenants = ['t-1', 't-2'].map((tenantId) => ({ tenantId, floors: [] }) as unknown as Tenant)
  const setup = () => {
    const form = useApplicationForm({ mode: 'LAUNCH', tenants }, { start: {}, rooms: 'several', rules: [] })
    form.chooseTenant(tenants[0]!)
    form.chooseRooms(['b-101-1201'])
    form.chooseTenant(tenants[1]!)
    return () => JSON.stringify(form.fields.scopes)
  }
  const page = document.createElement('div')
  createApp({ setup }).mount(page)
  expect(page.textContent).toBe('[]')
})
