import { createPinia, setActivePinia } from 'pinia'

/** Active as soon as this module loads, so that functions outside components can use the stores, too. */
export const pinia = createPinia()
setActivePinia(pinia)
