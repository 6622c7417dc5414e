import { initLbs } from '@/app/site'
import { useAppStore } from '@/store/app'

const LONGEST_WAIT = 10_000
const STEP = 100

/** Waits until it is known what the current site offers. Answers whether there is a site. */
export async function siteReady(): Promise<boolean> {
  const store = useAppStore()
  // Another page may just be changing the site. When that takes too long, the one before goes on serving.
  for (let waited = 0; store.lbsId !== store.lbsDefault.id && waited < LONGEST_WAIT; waited += STEP) {
    await new Promise((resolve) => setTimeout(resolve, STEP))
  }
  if (store.currentLbsbuildings.length > 0) return true
  const [failure, isCurrent] = await initLbs()
  if (failure) throw failure
  return isCurrent
}
