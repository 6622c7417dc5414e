import { restartAt } from '@/platform/pages'
import { tabStorage } from '@/platform/storage'

/** The main scripts of all releases for which this tab has restarted. */
const RESTARTED_FOR = 'restartedFor'
const LONGEST_REQUEST = 5000

/**
 * For files of the app that can't be loaded: the server may only have those of a newer release. If so, returns a function
 * that restarts the app. A tab restarts only once for each release, in case it gets its old files again.
 */
export async function findNewRelease(): Promise<((address?: string) => Promise<unknown>) | undefined> {
  const script = await servedScript()
  const restartedFor = tabStorage.read(RESTARTED_FOR) ?? ''
  if (!script || document.querySelector(`script[src="${script}"]`) || restartedFor.includes(script))
    return undefined
  return async (address) => {
    if (tabStorage.write(RESTARTED_FOR, restartedFor + script)) await restartAt(address)
  }
}

/** Returns the main script that the server's page names. A page without one isn't the app. */
async function servedScript(): Promise<string | undefined> {
  try {
    const signal = AbortSignal.timeout(LONGEST_REQUEST)
    const reply = await fetch(location.pathname, { cache: 'no-store', signal })
    return /src="([^"]*\/index-[0-9a-f]{8}\.js)"/.exec(await reply.text())?.[1]
  } catch {
    return undefined
  }
}
