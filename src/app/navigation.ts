import { ref } from 'vue'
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

/** Asks the user to sign in, and goes on once he has. Who backs out lands where he was. */
export async function signInFirst(goOn: () => unknown): Promise<boolean> {
  const hasOpened = await stack.pushPage(pageAddress('smsLogin'))
  if (hasOpened) {
    stack.topPage.value?.on('unload', () => (useAppStore().isLogin ? goOn() : undefined))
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

/** Opens a page on top. Answers whether a page opened. */
export function navigateTo<Name extends Target>(
  target: Name,
  fields?: Fields<PageOf<Name>>,
): Promise<boolean> {
  return go(stack.pushPage, target, fields)
}

/** Puts a page in the place of the one on top. */
export function redirectTo<Name extends Target>(
  target: Name,
  fields?: Fields<PageOf<Name>>,
): Promise<boolean> {
  return go(stack.replacePage, target, fields)
}

export function switchTab(target: 'home' | 'qrcode' | 'account'): Promise<boolean> {
  return go(stack.showTab, target)
}

/** Closes every page, the tab pages too, and opens one. */
export function relaunch(page: PageName): Promise<boolean> {
  return stack.relaunch(pageAddress(page))
}

/**
 * For addresses that come from outside as texts. Only pages of the app open; anything else is reported. The page comes on
 * top, or in the place of the one that asks.
 */
export function openAddress(address: string, inPlaceOf?: Page): Promise<boolean> {
  return inPlaceOf ? stack.replacePage(address, inPlaceOf) : stack.pushPage(address)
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
    redirectTo<Name extends Target>(target: Name, fields?: Fields<PageOf<Name>>): Promise<boolean> {
      return go((address) => stack.replacePage(address, page), target, fields)
    },
    /** Goes home when there is nothing to go back to. */
    async navigateBack(delta?: number): Promise<void> {
      if (stack.pageStack().length > 1) await stack.navigateBack(delta, page)
      else if (stack.topPage.value === page) await switchTab('home')
    },
    /** Leaves the user the time to read why. */
    backOnError: () => setTimeout(() => void stack.navigateBack(1, page), 1500),
  }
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

/** Returns to the last such page in the stack. Answers whether there was one. */
export async function navigateBackTo(name: PageName): Promise<boolean> {
  const pages = stack.pageStack()
  const position = pages.findLastIndex((page: Page) => page.options.path === PAGES[name].address)
  if (position < 0) return false
  await stack.navigateBack(pages.length - 1 - position)
  return true
}

/** Returns to the page when it is in the stack, else puts it in the place of the one on top, or of the last `count`. */
export async function redirectOrBackTo<Name extends PageName>(
  name: Name,
  fields?: Fields<Name>,
  count?: number,
): Promise<void> {
  if (await navigateBackTo(name)) return
  await stack.replacePage(pageAddress(name as PageName, fields as object), undefined, count)
}

/** Returns to the page when it is in the stack, else opens it. */
export async function navigateOrBackTo<Name extends PageName>(
  name: Name,
  fields?: Fields<Name>,
): Promise<void> {
  if (!(await navigateBackTo(name))) await stack.pushPage(pageAddress(name as PageName, fields as object))
}
