import './platform/focus'
import './platform/impatientTaps'
import './styles/base.css'
import './styles/theme.css'
import { createApp, defineAsyncComponent } from 'vue'
import App from './App.vue'
import { findNewRelease } from './app/device/newRelease'
import { appLife } from './app/lifecycle'
import { reportError } from './app/reports/errorReports'
import { pageAddress } from './app/routing/navigation'
import { prepareSite, siteSettled } from './app/site/currentSite'
import { fetchTexts, startTexts } from './app/texts/textOverlay'
import { t, withTexts } from './lang'
import { loadPage, pages } from './pages'
import { loadFirstStyles } from './platform/appFiles'
import { onUncaught, startAppLife } from './platform/appLife'
import { whenQuiet } from './platform/http'
import { showToast } from './platform/messages'
import { startPages } from './platform/pages'
import { openSecureStorage } from './platform/secureStorage'
import { pinia } from './store'

/*
 * The texts, the session and the first page load at the same time, and the app is mounted when all of them are there.
 * This script contains the home tab, and everything that it imports, because nearly every start shows it. All other
 * pages have scripts of their own, which load when they are opened. The tab pages are then loaded in advance.
 */

onUncaught(reportError)

void start()

/** Not at the top level of the module: a module that waits there delays all scripts that import anything from it. */
async function start(): Promise<void> {
  const ready = Promise.all([startTexts(), openSecureStorage(), loadFirstStyles()]).then(() => {
    const app = createApp(App).use(pinia)
    app.config.errorHandler = reportError
    startAppLife(appLife)
    return app
  })
  // The first page loads at the same time as the texts.
  const opened = startPages({
    pages,
    entry: pageAddress('home'),
    async load({ path, tab }, note) {
      const [view] = await Promise.all([loadPage(path), ready])
      await prepareSite(note)
      // Tab pages stay open when the site changes, so they don't wait for it.
      if (!tab) await siteSettled()
      return view
    },
    broken: defineAsyncComponent(() => withTexts(import('./components/broken-page/BrokenPage.vue'))),
    onNotFound: (address) => reportError(new Error(`Page not found: ${address.split('?')[0]}`)),
    onLoadFailed,
  })

  const app = await ready
  // Without a page, the message in index.html stays visible.
  if (await opened) app.mount('#app')

  whenQuiet(() => void fetchTexts())
  whenQuiet(loadTabs)
}

/** Loads the tab pages in advance. After a release, their files aren't in the browser's cache. */
function loadTabs(): void {
  for (const { path, tab } of pages) if (tab) loadPage(path).catch(() => undefined)
}

/** Returns a function that handles the failure. It isn't called if the user has moved on. */
async function onLoadFailed(error: unknown, address: string): Promise<() => unknown> {
  reportError(error)
  const restart = await findNewRelease()
  return async () => {
    await restart?.(address)
    showToast({ title: t('apis.request.networkError') })
  }
}
