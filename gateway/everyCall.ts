import { beforeEach, describe, expect, test, vi } from 'vitest'
import { setSessionKeeper } from '@/apis/config/request'
import { dropTokens, startSession } from '@/apis/config/tokens'
import '@/store'
import { gateway } from '.'
import { people } from './world/people'
import { issueTokens } from './session'

type AsyncCall = (...input: never[]) => Promise<unknown>

/** The arguments for each function of a client. A missing function is a type error. */
type Inputs<Client> = {
  [Name in keyof Client as Client[Name] extends AsyncCall ? Name : never]: Client[Name] extends AsyncCall
    ? Parameters<Client[Name]>
    : never
}

/**
 * Signs in as the sample resident and calls every function of a client once. The gateway responds in the same process.
 */
export function testEveryCall<Client extends object>(
  service: string,
  client: Client,
  inputs: Inputs<Client>,
) {
  const calls = client as Record<string, (...input: unknown[]) => Promise<unknown>>
  // Later calls may use what earlier ones have made.
  describe(service, { shuffle: false }, () => {
    beforeEach(signIn)

    test.each(Object.entries<unknown[]>(inputs))('%s', async (name, input) => {
      const answer = await calls[name]!(...input)
      // Some functions resolve with a refusal, because their callers handle it.
      expect(Number((answer as { code?: string } | null)?.code ?? 0)).toBe(0)
    })
  })
}

function signIn(): void {
  vi.stubGlobal('fetch', (url: string, request: RequestInit) => gateway.request(url, request))
  vi.spyOn(navigator, 'sendBeacon').mockReturnValue(true)
  setSessionKeeper({
    loginForToken: async () => false,
    refreshTokenAfterInvalid: async () => false,
    loadedUserId: async () => undefined,
    endSession: dropTokens,
  })
  startSession(issueTokens(people[0]!.user), 'USER')
}
