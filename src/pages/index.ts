import type { Component } from 'vue'
import { pageAt, PAGES, type PageRow } from '@/app/routing/pages'
import { getCurrentLang, withTexts } from '@/lang'
import type { PageOptions } from '@/platform/pages'
import home from './home/home.vue'

export const pages: PageOptions[] = Object.values<PageRow>(PAGES).map(
  ({ address, title, englishTitle = title, ...options }) => ({
    path: address,
    ...options,
    get title() {
      return getCurrentLang() === 'en' ? englishTitle : title
    },
  }),
)

/** Pages are the files in small letters; those in capitals are parts of pages. Nearly every start shows the home tab. */
const views = import.meta.glob<{ default: Component }>(['./*/*.vue', '!./*/[A-Z]*.vue', '!./home/home.vue'])

export async function loadPage(address: string): Promise<Component> {
  const file = pageAt(address)
  if (file === 'home/home') return home
  return (await withTexts(views[`./${file}.vue`]!())).default
}
