import { Abandoned, type CallFailure } from '@/apis/config/failures'
import { useNavigation } from '@/app/navigation'
import { useLoad, type Load } from '@/app/useLoad'
import { usePage } from '@/platform/pages'
import { useTimers } from '@/utils/useTimers'

/** Ends the opening of a site whose page has given way to another. */
export async function giveWay(to: Promise<unknown>): Promise<never> {
  await to
  throw new Abandoned()
}

/**
 * Puts together the address of a partner's site. Without a network the page gives way to the one that says so, which
 * knows it by `name`; other failures show where the site would be.
 */
export function usePartnerSite(address: () => Promise<string>, name?: string): Load<string> {
  const { query } = usePage()
  const { redirectTo } = useNavigation()
  const site = useLoad(async () => {
    try {
      return await address()
    } catch (failure) {
      if (!name || (failure as CallFailure | undefined)?.errType !== 'NETWORK') throw failure
      return giveWay(redirectTo('network/network-error', { fromPage: name, params: JSON.stringify(query) }))
    }
  })
  void site.load()
  return site
}

/** Shared cards and QR codes open while their project is still being set up elsewhere, too. */
export function usePause(): () => Promise<void> {
  const after = useTimers()
  return () => new Promise((resolve) => after(1000, resolve))
}
