import { nextTick, ref } from 'vue'
import * as stack from '@/platform/pages'
import { usePage, type Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { isElsewhere } from '../site/pageSites'
import { NAMED_ROUTES, type RouteName } from './namedRoutes'
import { PAGES, type FieldOf, type PageName } from './pages'

/** The name of a page, or that of a feature, which may require a sign-in. */
export type Target = PageName | RouteName

type PageOf<Name extends Target> = Name extends RouteName
  ? (typeof NAMED_ROUTES)[Name]['page']
  : Name & PageName

/** The fields that a page accepts. Fields without a value are left out of the address. */
export type Fields<Name extends PageName> = Partial<Record<FieldOf<Name>, string | number | boolean>>

interface Route {
  page: PageName
  fields?: Record<string, string>
  needLogin?: boolean
}

const routeTo = (target: Target): Route =>
  target in NAMED_ROUTES ? NAMED_ROUTES[target as RouteName] : { page: target as PageName }

/** Returns the address of a target. Each value is encoded once. */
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
 * How a page opens others. All functions belong to the page that calls them: if the user has moved on while it was
 * waiting, they do nothing. They return true if a page has opened.
 */
export interface Navigation {
  /** Opens a page on top. */
  navigateTo<Name extends Target>(target: Name, fields?: Fields<PageOf<Name>>): Promise<boolean>
  /** Replaces this page. */
  redirectTo<Name extends Target>(target: Name, fields?: Fields<PageOf<Name>>): Promise<boolean>
  switchTab(target: 'home' | 'qrcode' | 'account'): Promise<boolean>
  /**
   * Opens an address that comes from outside as a text, on top or in place of this page. Only opens pages of the app.
   * Other addresses are reported.
   */
  openAddress(address: string, isInPlace?: boolean): Promise<boolean>
  /** Goes back, or to the home tab if there is no page below. */
  navigateBack(delta?: number): Promise<void>
  /** Goes back after a moment, so that the user can read the message. */
  backOnError(): void
  /**
   * Goes back to the page if it is already open with the same fields. Otherwise opens it in place of this page, or of the
   * last `count` pages.
   */
  redirectOrBackTo<Name extends PageName>(name: Name, fields?: Fields<Name>, count?: number): Promise<void>
  /** Replaces this page, and all pages right below it that are copies of the new one or listed in `others`. */
  redirectPast<Name extends PageName>(
    name: Name,
    fields?: Fields<Name>,
    others?: readonly PageName[],
  ): Promise<boolean>
  /** Opens the sign-in, and continues if the user signs in. Otherwise they return to this page. */
  signInFirst(goOn: () => unknown): Promise<boolean>
  /** Returns true while no other page is on top. */
  isHere(): boolean
}

export const useNavigation = (): Navigation => navigationOf(usePage())

/**
 * For functions outside of components. Call it before the first `await`, because it belongs to the page that is on top at
 * that moment.
 */
export const navigationHere = (): Navigation => navigationOf(stack.topPage.value)

/** Resolves when the page that is on top now has closed, and the one below it is on top. */
export async function topPageClosed(): Promise<void> {
  await new Promise((resolve) => stack.topPage.value?.on('unload', () => resolve(undefined)))
  await nextTick()
}

let isFeatureWaiting = false

/** Returns true while the user is signing in to open a feature. */
export const isSignInForFeature = () => isFeatureWaiting

function navigationOf(page: Page | undefined): Navigation {
  const push: Open = (address) => stack.pushPage(address, page)
  const replace: Open = (address) => stack.replacePage(address, page)
  const isHere = () => page === stack.topPage.value

  async function signInFirst(goOn: () => unknown): Promise<boolean> {
    const hasOpened = await push(pageAddress('smsLogin'))
    if (hasOpened) {
      isFeatureWaiting = true
      void topPageClosed().then(() => {
        isFeatureWaiting = false
        return useAppStore().isLogin && goOn()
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

  /** Returns false if that page isn't open in the stack, or only with other records or at another site. */
  async function backTo(name: PageName, fields?: Fields<PageName>): Promise<boolean> {
    const known = stack
      .pageStack()
      .findLast(
        (open) =>
          open.options.path === PAGES[name].address && isAbout(open.query, fields) && !isElsewhere(open),
      )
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
    async redirectOrBackTo(name, fields, count) {
      if (await backTo(name, fields)) return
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

/** Returns true if a page was opened with these fields. A status may have changed since, so it doesn't count. */
function isAbout(query: stack.PageQuery, fields: Fields<PageName> = {}): boolean {
  return Object.entries(fields).every(
    ([field, value]) =>
      field === 'status' || value === undefined || decoded(query[field] ?? '') === String(value),
  )
}

/** Goes back from a page if it is on top, or to the home tab if there is no page below. */
export const leavePage = (page: Page): Promise<void> => navigationOf(page).navigateBack()

/** Closes all pages, including the tab pages, and opens one. */
export function relaunch<Name extends PageName>(page: Name, fields?: Fields<Name>): Promise<boolean> {
  return stack.relaunch(pageAddress(page as PageName, fields as object))
}

/**
 * For pages that show a result: the phone's own "back" closes the same pages as the button in the bar, so that a sent
 * form doesn't appear again.
 */
export function useWayBack(pages: number): void {
  const { navigateBack } = useNavigation()
  const isOpen = ref(true)
  stack.useBackLayer(isOpen, () => {
    isOpen.value = false
    void navigateBack(pages)
  })
}

/**
 * For a page whose choice is used by the form below it. After a reload there is no form below, so this page is replaced
 * by the form, also when the user returns from a sign-in that the reload has asked for.
 */
export function useFormBelow<Name extends PageName>(form: Name, fields?: Fields<Name>): void {
  const { redirectTo } = useNavigation()
  stack.onPageShow(() => stack.pageStack().length === 1 && redirectTo(form as PageName, fields as object))
}

/**
 * Returns all fields of an address in their order, decoded. Those named in `asGiven` aren't decoded, because another
 * site will do that.
 */
export function decodeQuery(
  query: stack.PageQuery,
  asGiven: readonly string[] = [],
): Partial<Record<string, string>> {
  return Object.fromEntries(
    Object.entries(query).map(([name, value]) => [name, asGiven.includes(name) ? value : decoded(value)]),
  )
}

/**
 * Returns the decoded fields with which the page was opened. `usePage().query` contains them as they were in the
 * address.
 */
export function usePageQuery<Name extends PageName>(
  name: Name,
): Readonly<Partial<Record<FieldOf<Name>, string>>> {
  const { query } = usePage()
  const fields: readonly string[] = 'fields' in PAGES[name] ? PAGES[name].fields : []
  return Object.fromEntries(
    fields.flatMap((field) => (query[field] === undefined ? [] : [[field, decoded(query[field])]])),
  ) as Partial<Record<FieldOf<Name>, string>>
}

/** A text that was never encoded may contain a "%". */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
