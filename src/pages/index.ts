import type { Component } from 'vue'
import { pageAt, PAGES } from '@/app/pages'
import type { PageOptions } from '@/platform/pages'
import home from './home/home.vue'

export const pages: PageOptions[] = Object.values(PAGES).map(({ address, ...options }) => ({
  path: address,
  ...options,
}))

/** Pages are the files in small letters; those in capitals are parts of pages. Nearly every start shows the home tab. */
const views = import.meta.glob<{ default: Component }>(['./*/*.vue', '!./*/[A-Z]*.vue', '!./home/home.vue'])

export async function loadPage(address: string): Promise<Component> {
  const file = pageAt(address)
  if (file === 'home/home') return home
  const load = views[`./${file}.vue`] ?? (() => import('./NotBuiltYet.vue'))
  return (await load()).default
}
