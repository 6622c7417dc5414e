import { createPinia, setActivePinia } from 'pinia'

/** Made while the modules load, so that plain modules reach the stores as pages do. */
export const pinia = createPinia()
setActivePinia(pinia)
