import { nextTick, ref } from 'vue'
import * as stack from '@/platform/pages'
import { usePage, type Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { NAMED_ROUTES, type RouteName } from './namedRoutes'
import { PAGES, type FieldOf, type PageName } from './pages'

/** A page, opened as it is, or the name of a feature, which may ask for a signed-in user. */
export type Target = PageName | RouteName

type PageOf<Name extends Target> = Name extends RouteName
  ? (typeof NAMED_ROUTES)[Name]['page']
  : Name & PageName

/** What a page can be told. Fields without a value are left out of its address. */
export type Fields<Name extends PageName> = Partial<Record<FieldOf<Name>, string | number | boolean>>

interface Route {
  page: PageName
  fields?: Record<string, string>
  needLogin?: boolean
}

const routeTo = (target: Target): Route =>
  target in NAMED_ROUTES ? NAMED_ROUTES[target as RouteName] : { page: target as PageName }

/** The address of a target, each value encoded once. */
export function pageAddress<Name extends Target>(target: Name, fields: Fields<PageOf<Name>> = {}): string {
  const route = routeTo(target)
  const query = Object.entries({ ...route.fields, ...fields })
    .filter(([, value]) => value !== undefined)
    .map(([field, value]) => `${field}=${encodeURIComponent(String(value))}`)
    .join('&')
  return `/${PAGES[route.page].address}${query && `?${query}`}`
}

type Open = (address: string) => Promise<boolean>

/**
 * How a page moves. All of it belongs to the page that asks: after a wait that the user didn't sit out, nothing opens,
 * closes or takes a place over what he is doing now. Answers tell whether a page opened.
 */
export interface Navigation {
  /** Opens a page on top. */
  navigateTo<Name extends Target>(target: Name, fields?: Fields<PageOf<Name>>): Promise<boolean>
  /** Puts a page in the place of this one. */
  redirectTo<Name extends Target>(target: Name, fields?: Fields<PageOf<Name>>): Promise<boolean>
  switchTab(target: 'home' | 'qrcode' | 'account'): Promise<boolean>
  /**
   * For addresses that come from outside as texts. Only pages of the app open; anything else is reported. The page comes
   * on top, or in the place of this one.
   */
  openAddress(address: string, isInPlace?: boolean): Promise<boolean>
  /** Goes home when there is nothing to go back to. */
  navigateBack(delta?: number): Promise<void>
  /** Leaves the user the time to read why. */
  backOnError(): void
  /** Returns to the page when it is in the stack, else opens it. */
  navigateOrBackTo<Name extends PageName>(name: Name, fields?: Fields<Name>): Promise<void>
  /** Returns to the page when it is in the stack, else puts it in the place of this one, or of the last `count`. */
  redirectOrBackTo<Name extends PageName>(name: Name, fields?: Fields<Name>, count?: number): Promise<void>
  /** Replaces this page, and all pages right below it that are copies of the new one or listed in `others`. */
  redirectPast<Name extends PageName>(
    name: Name,
    fields?: Fields<Name>,
    others?: readonly PageName[],
  ): Promise<boolean>
  /** Asks the user to sign in, and goes on once he has. Who backs out lands where he was. */
  signInFirst(goOn: () => unknown): Promise<boolean>
  /** No other page has come on top. */
  isHere(): boolean
}

export const useNavigation = (): Navigation => navigationOf(usePage())

/**
 * For functions beside the pages, which call it before they wait for anything: what they open belongs to the page that
 * the user is on then.
 */
export const navigationHere = (): Navigation => navigationOf(stack.topPage.value)

let isFeatureWaiting = false

/** The user is signing in for the sake of a feature, which opens afterwards. */
export const isSignInForFeature = () => isFeatureWaiting

function navigationOf(page: Page | undefined): Navigation {
  const push: Open = (address) => stack.pushPage(address, page)
  const replace: Open = (address) => stack.replacePage(address, page)
  const isHere = () => page === stack.topPage.value

  async function signInFirst(goOn: () => unknown): Promise<boolean> {
    const hasOpened = await push(pageAddress('smsLogin'))
    if (hasOpened) {
      isFeatureWaiting = true
      stack.topPage.value?.on('unload', async () => {
        isFeatureWaiting = false
        // The page below has the word again only when this one has closed.
        await nextTick()
        if (useAppStore().isLogin) await goOn()
      })
    }
    return hasOpened
  }

  async function go<Name extends Target>(
    open: Open,
    target: Name,
    fields?: Fields<PageOf<Name>>,
  ): Promise<boolean> {
    if (target === 'login') return open(pageAddress('smsLogin'))
    const goOn = () => open(pageAddress(target, fields))
    return routeTo(target).needLogin && !useAppStore().isLogin ? signInFirst(goOn) : goOn()
  }

  /** Answers whether there was such a page. */
  async function backTo(name: PageName): Promise<boolean> {
    const known = stack.pageStack().findLast(({ options }) => options.path === PAGES[name].address)
    if (known) await stack.returnTo(known, page)
    return known !== undefined
  }

  const switchTab: Navigation['switchTab'] = (target) => go((address) => stack.showTab(address, page), target)

  return {
    navigateTo: (target, fields) => go(push, target, fields),
    redirectTo: (target, fields) => go(replace, target, fields),
    switchTab,
    openAddress: (address, isInPlace) => (isInPlace ? replace : push)(address),
    async navigateBack(delta) {
      if (stack.pageStack().length > 1) await stack.navigateBack(delta, page)
      else await switchTab('home')
    },
    backOnError: () => setTimeout(() => void stack.navigateBack(1, page), 1500),
    async navigateOrBackTo(name, fields) {
      if (!(await backTo(name))) await push(pageAddress(name as PageName, fields as object))
    },
    async redirectOrBackTo(name, fields, count) {
      if (await backTo(name)) return
      await stack.replacePage(pageAddress(name as PageName, fields as object), page, count)
    },
    redirectPast(name, fields, others = []) {
      const below = stack.pageStack().slice(0, -1)
      const passed: string[] = [name, ...others].map((page) => PAGES[page].address)
      const other = below.findLastIndex(({ options }) => !passed.includes(options.path))
      const address = pageAddress(name as PageName, fields as object)
      return stack.replacePage(address, page, below.length - other)
    },
    signInFirst,
    isHere,
  }
}

/** Goes back from a page, as long as it is on top, or home when there is nothing to go back to. */
export const leavePage = (page: Page): Promise<void> => navigationOf(page).navigateBack()

/** Closes every page, the tab pages too, and opens one. */
export function relaunch<Name extends PageName>(page: Name, fields?: Fields<Name>): Promise<boolean> {
  return stack.relaunch(pageAddress(page as PageName, fields as object))
}

/** On a result the phone's own way back closes the same pages as the bar's button: a form that is sent shows no more. */
export function useWayBack(pages: number): void {
  const { navigateBack } = useNavigation()
  const isOpen = ref(true)
  stack.useBackLayer(isOpen, () => {
    isOpen.value = false
    void navigateBack(pages)
  })
}

/** For a page that hands a choice to the form below it. After a reload there is none: the form takes its place. */
export function useFormBelow<Name extends PageName>(form: Name, fields?: Fields<Name>): void {
  const { redirectTo } = useNavigation()
  if (stack.pageStack().length === 1) void redirectTo(form as PageName, fields as object)
}

/**
 * All fields of an address in their order, decoded. Those named in `asGiven` stay as they stood there: they are handed on
 * to somebody who decodes them.
 */
export function decodeQuery(
  query: stack.PageQuery,
  asGiven: readonly string[] = [],
): Partial<Record<string, string>> {
  return Object.fromEntries(
    Object.entries(query).map(([name, value]) => [name, asGiven.includes(name) ? value : decoded(value)]),
  )
}

/** The fields that the page was opened with, decoded. `usePage().query` has them as they stood in the address. */
export function usePageQuery<Name extends PageName>(
  name: Name,
): Readonly<Partial<Record<FieldOf<Name>, string>>> {
  const { query } = usePage()
  const fields: readonly string[] = 'fields' in PAGES[name] ? PAGES[name].fields : []
  return Object.fromEntries(
    fields.flatMap((field) => (query[field] === undefined ? [] : [[field, decoded(query[field])]])),
  ) as Partial<Record<FieldOf<Name>, string>>
}

/** A text that was never encoded may hold a "%" of its own. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
