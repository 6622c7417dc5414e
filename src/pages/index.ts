import type { Component } from 'vue'
import type { PageOptions } from '@/platform/pages'
import routes from './routes.json'

/** Every page that can be opened, with its window options. */
export const pages: PageOptions[] = routes

export const ENTRY_PAGE = '/pages/tabbar/home/home'

/** A page is the file at its address. Files named in capitals are parts of pages. */
const views = import.meta.glob<{ default: Component }>(['./**/*.vue', '!./**/[A-Z]*.vue'])

export async function loadPage(path: string): Promise<Component> {
  const load = views[`${path.replace(/^pages/, '.')}.vue`] ?? (() => import('./NotBuiltYet.vue'))
  return (await load()).default
}
