import './platform/focus'
import './platform/impatientTaps'
import './styles/base.css'
import './styles/theme.css'
import { createApp, defineAsyncComponent } from 'vue'
import App from './App.vue'
import { reportError } from './app/errorReports'
import { appLife } from './app/lifecycle'
import { siteSettled } from './app/site'
import { fetchTexts, startTexts } from './app/textOverlay'
import { t, withTexts } from './lang'
import { pageAddress } from './app/navigation'
import { loadPage, pages } from './pages'
import { loadFirstStyles } from './platform/appFiles'
import { onUncaught, startAppLife } from './platform/appLife'
import { whenQuiet } from './platform/http'
import { showToast } from './platform/messages'
import { restartAt, startPages } from './platform/pages'
import { openSecureStorage } from './platform/secureStorage'
import { tabStorage } from './platform/storage'
import { pinia } from './store'

const RESTARTED_FOR = 'restartedFor'
const LONGEST_QUESTION = 5000

onUncaught(reportError)

void start()

/** Not at the module's own level: a module that waits holds back every script that needs anything of it. */
async function start(): Promise<void> {
  const ready = Promise.all([startTexts(), openSecureStorage(), loadFirstStyles()]).then(() => {
    const app = createApp(App).use(pinia)
    app.config.errorHandler = reportError
    startAppLife(appLife)
    return app
  })
  // The first page loads beside the texts, and shows when both are there.
  const opened = startPages({
    pages,
    entry: pageAddress('home'),
    async load({ path, tab }) {
      const [view] = await Promise.all([loadPage(path), ready])
      tabStorage.remove(RESTARTED_FOR)
      // Tab pages stay open and follow the site.
      if (!tab) await siteSettled()
      return view
    },
    broken: defineAsyncComponent(() => withTexts(import('./components/broken-page/BrokenPage.vue'))),
    onNotFound: (address) => reportError(new Error(`Page not found: ${address.split('?')[0]}`)),
    onLoadFailed,
  })

  const app = await ready
  // While there is no page, the user sees what index.html has to say.
  if (await opened) app.mount('#app')

  whenQuiet(() => void fetchTexts())
  whenQuiet(loadTabs)
}

/** After a release their files are new; the first tap on a tab finds them there. */
function loadTabs(): void {
  for (const { path, tab } of pages) if (tab) loadPage(path).catch(() => undefined)
}

/** Answers what to do about it, unless the user goes elsewhere meanwhile. */
async function onLoadFailed(error: unknown, address: string): Promise<() => unknown> {
  reportError(error)
  // A new release has other files. Starting anew brings them, unless it was just tried.
  const isTried = tabStorage.read(RESTARTED_FOR) === address
  const isOutdated = !isTried && (await hasNewRelease())
  return async () => {
    if (isOutdated && tabStorage.write(RESTARTED_FOR, address)) await restartAt(address)
    showToast({ title: t('apis.request.networkError') })
  }
}

/** What is served names another first script than this one. A page that names none isn't the app. */
async function hasNewRelease(): Promise<boolean> {
  const script = new URL(import.meta.url).pathname
  try {
    const signal = AbortSignal.timeout(LONGEST_QUESTION)
    const reply = await fetch(location.pathname, { cache: 'no-store', signal })
    const [, served] = /src="([^"]*\/index-[0-9a-f]{8}\.js)"/.exec(await reply.text()) ?? []
    return served !== undefined && !served.endsWith(script)
  } catch {
    return false
  }
}
