import { presetAnswer } from './devicePanel'

export interface NetworkState {
  isConnected: boolean
  /** The kind of connection; "none" without a network. */
  networkType: string
}

interface Connection extends EventTarget {
  type?: string
}

const connection = (navigator as Navigator & { connection?: Connection }).connection

/** Browsers on computers don't tell the kind of connection. The app assumes WiFi. */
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

/** Returns true if the phone uses a proxy. Browsers can't tell. */
export async function isProxySet(): Promise<boolean> {
  return presetAnswer('proxy') === 'set'
}
