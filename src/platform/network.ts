import { presetAnswer } from './devicePanel'

export interface NetworkState {
  isConnected: boolean
  /** Kind of connection; "none" when there is no network. */
  networkType: string
}

interface Connection extends EventTarget {
  type?: string
}

const connection = (navigator as Navigator & { connection?: Connection }).connection

/** Browsers on computers don't tell the kind; the app takes it for WiFi. */
export function getNetworkState(): NetworkState {
  return {
    isConnected: navigator.onLine,
    networkType: navigator.onLine ? (connection?.type ?? 'wifi') : 'none',
  }
}

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  const report = () => listener(getNetworkState())
  const sources: [EventTarget | undefined, string][] = [
    [window, 'online'],
    [window, 'offline'],
    [connection, 'change'],
  ]
  for (const [source, event] of sources) source?.addEventListener(event, report)
  return () => {
    for (const [source, event] of sources) source?.removeEventListener(event, report)
  }
}

/** Whether the device sends its traffic through a proxy. A browser doesn't know. */
export async function isProxySet(): Promise<boolean> {
  return presetAnswer('proxy') === 'set'
}
