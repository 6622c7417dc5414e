import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { StatusBar } from '@capacitor/status-bar'
import { startAppLife as startWebLife, type AppLife } from '../appLife'
import { followLink } from '../pages'
import { PartnerSite } from './ownPlugins'

export { onUncaught } from '../appLife'

const HAS_STARTED = 'HAS_STARTED'
/** The link that woke the app, until it is followed: an app that starts anew finds it here. */
const LINK = 'LINK'

/** Beside what a web view tells: links that open the app, and the back key of Android phones. */
export function startAppLife(life: AppLife): void {
  // When the app starts itself anew, the sites that it had open lie above it still.
  void PartnerSite.closeAll()
  // An iPhone shows the page behind its status bar. Their common configuration can't tell them apart.
  if (Capacitor.getPlatform() === 'android') void StatusBar.setOverlaysWebView({ overlay: false })
  startWebLife(life)
  let followed = ''
  const follow = (link: string) => {
    followed = link
    const { search, hash } = new URL(link)
    sessionStorage.setItem(LINK, link)
    if (!life.show({ query: Object.fromEntries(new URLSearchParams(search)) })) return
    sessionStorage.removeItem(LINK)
    if (hash.startsWith('#/')) followLink(hash.slice(1))
  }
  const kept = sessionStorage.getItem(LINK)
  if (kept) follow(kept)
  void App.addListener('appUrlOpen', ({ url }) => follow(url))
  // The phone goes on naming the link of the launch when the app restarts itself.
  if (!sessionStorage.getItem(HAS_STARTED)) {
    sessionStorage.setItem(HAS_STARTED, 'true')
    void App.getLaunchUrl().then((launch) => {
      // Most phones have told of it already.
      if (launch?.url && launch.url !== followed) follow(launch.url)
    })
  }
  void App.addListener('backButton', ({ canGoBack }) => {
    // The phone leaves out pages that the user hasn't touched.
    if ('navigation' in window ? navigation.canGoBack : canGoBack) history.back()
    else void App.minimizeApp()
  })
}
