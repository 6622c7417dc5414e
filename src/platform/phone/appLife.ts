import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { StatusBar } from '@capacitor/status-bar'
import { startAppLife as startWebLife, type AppLife } from '../appLife'
import { followLink } from '../pages'
import { PartnerSite } from './ownPlugins'

export { onUncaught } from '../appLife'

const HAS_STARTED = 'HAS_STARTED'
/** The link that has opened the app, until it is followed. Stored, because the app may restart first. */
const LINK = 'LINK'

/** Adds what a web view doesn't report: links that open the app, and the back key of Android phones. */
export function startAppLife(life: AppLife): void {
  // After a restart, sites that were open still cover the app.
  void PartnerSite.closeAll()
  // iPhones draw the page beneath the status bar. Capacitor's configuration is the same for both platforms, so it is set
  // here.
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
  // When the app restarts itself, the phone still returns the link of the launch.
  if (!sessionStorage.getItem(HAS_STARTED)) {
    sessionStorage.setItem(HAS_STARTED, 'true')
    void App.getLaunchUrl().then((launch) => {
      // Most phones have already sent it as an event.
      if (launch?.url && launch.url !== followed) follow(launch.url)
    })
  }
  void App.addListener('backButton', ({ canGoBack }) => {
    // The phone's `canGoBack` ignores pages that the user hasn't touched.
    if ('navigation' in window ? navigation.canGoBack : canGoBack) history.back()
    else void App.minimizeApp()
  })
}
