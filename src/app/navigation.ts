import * as pages from '@/platform/pages'
import { usePage, type Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { NAMED_ROUTES, type NamedRoute, type RouteName } from './namedRoutes'

type Check = () => unknown

/**
 * The address that a name stands for, with the query joined to it. Nothing when there is no such name, or when the
 * page needs a signed-in user and `check` says no.
 */
export async function resolveRoute(
  routeName: RouteName,
  query = '',
  check: Check = () => true,
): Promise<{ url: string } | undefined> {
  const route: NamedRoute | undefined = NAMED_ROUTES[routeName]
  if (!route || (route.needLogin && !(await check()))) return undefined
  return { url: query ? route.url + (route.url.includes('?') ? '&' : '?') + query : route.url }
}

/**
 * Resolves a name and goes there. Who isn't signed in and needs to be is sent to the sign-in page instead, which is
 * always pushed, so that the way back leads to where the user was.
 */
async function go(
  open: (address: string) => Promise<unknown>,
  routeName: RouteName,
  query?: string,
  extraCheck?: Check,
): Promise<void> {
  const target = await resolveRoute(routeName === 'login' ? 'smsLogin' : routeName, query, async () => {
    if (useAppStore().isLogin) return extraCheck ? extraCheck() : true
    await pages.navigateTo(NAMED_ROUTES.smsLogin.url)
    return false
  })
  if (target) await open(target.url)
}

/** `extraCheck` is asked only for pages that need a signed-in user, and only when somebody is. */
export function navigateTo(routeName: RouteName, query?: string, extraCheck?: Check): Promise<void> {
  return go(pages.navigateTo, routeName, query, extraCheck)
}

export function switchTab(routeName: RouteName, query?: string, extraCheck?: Check): Promise<void> {
  return go(pages.switchTab, routeName, query, extraCheck)
}

export function redirectTo(routeName: RouteName, query?: string, extraCheck?: Check): Promise<void> {
  return go(pages.redirectTo, routeName, query, extraCheck)
}

/**
 * How a page moves. Going back and replacing belong to the page that asks for them: after a wait that the user
 * didn't sit out, they do nothing.
 */
export function useNavigation() {
  const page = usePage()
  return {
    navigateTo,
    switchTab,
    redirectTo(routeName: RouteName, query?: string, extraCheck?: Check): Promise<void> {
      return go((address) => pages.redirectTo(address, page), routeName, query, extraCheck)
    },
    navigateBack: (delta?: number) => pages.navigateBack(delta, page),
    /** Leaves the user the time to read why. */
    backOnError: () => setTimeout(() => void pages.navigateBack(1, page), 1500),
  }
}

export function parseUrl(url: string): { url: string; route: string } {
  return { url, route: url.replace(/^\//, '').replace(/\?.*$/s, '') }
}

interface BackTarget {
  onNavigateBack?: () => void
}

/** Returns to the page when it is in the stack, else puts it in the place of the one on top. */
export async function redirectOrBackTo({ url, ...target }: BackTarget & { url: string }): Promise<void> {
  if (!(await navigateBackTo({ route: parseUrl(url).route, ...target }))) await pages.redirectTo(url)
}

/** Returns to the page when it is in the stack, else opens it. */
export async function navigateOrBackTo({ url, ...target }: BackTarget & { url: string }): Promise<void> {
  if (!(await navigateBackTo({ route: parseUrl(url).route, ...target }))) await pages.navigateTo(url)
}

/** Returns to the last page of this address in the stack. Answers whether there was one. */
export async function navigateBackTo({
  route,
  onNavigateBack,
}: BackTarget & { route: string }): Promise<boolean> {
  const stack = pages.pageStack()
  const position = stack.findLastIndex((page: Page) => page.options.path === route)
  if (position < 0) return false
  onNavigateBack?.()
  await pages.navigateBack(stack.length - 1 - position)
  return true
}
