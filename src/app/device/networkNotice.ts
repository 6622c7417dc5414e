import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { getNetworkState, isProxySet, onNetworkChange, type NetworkState } from '@/platform/network'
import { useAppStore } from '@/store/app'

const NOTICE_TIME = 5000
/** In milliseconds. Changes that follow a message sooner than this aren't shown. */
const SHORTEST_PAUSE = 1500

let lastState = ''
let lastNotice = 0
let stopWatching: (() => void) | undefined

/** Keeps the store's network status current and tells the user when the network changes under the app. */
export function onNetworkStatusChange(): void {
  stopWatching = onNetworkChange(report)
  useAppStore().setNetworkStatus(getNetworkState())
}

export function offNetworkStatusChange(): void {
  stopWatching?.()
}

function report(state: NetworkState): void {
  useAppStore().setNetworkStatus(state)
  const newState = `${state.isConnected}-${state.networkType}`
  const isNews = lastState !== '' && newState !== lastState && Date.now() - lastNotice >= SHORTEST_PAUSE
  lastState = newState
  if (!isNews) return
  lastNotice = Date.now()
  showToast({ title: t('utils.appSecurity.networkChanged'), duration: NOTICE_TIME })
}

export async function isNetworkSetProxy(): Promise<void> {
  if (await isProxySet()) showToast({ title: t('utils.appSecurity.networkViaProxy'), duration: NOTICE_TIME })
}
