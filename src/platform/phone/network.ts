import { Network, type ConnectionStatus } from '@capacitor/network'
import type { NetworkState } from '../network'
import { ProxyCheck } from './ownPlugins'

let state: NetworkState = { isConnected: navigator.onLine, networkType: navigator.onLine ? 'wifi' : 'none' }

const stateOf = ({ connected, connectionType }: ConnectionStatus): NetworkState => ({
  isConnected: connected,
  networkType: connectionType,
})

void Network.getStatus().then((status) => (state = stateOf(status)))

export const getNetworkState = () => state

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  const handle = Network.addListener('networkStatusChange', (status) => listener((state = stateOf(status))))
  return () => void handle.then(({ remove }) => remove())
}

export async function isProxySet(): Promise<boolean> {
  return (await ProxyCheck.isProxySet()).isSet
}
