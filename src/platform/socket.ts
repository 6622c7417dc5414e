export interface SocketListeners {
  message(text: string): void
  close(code: number, reason: string): void
}

const CONNECT_TIMEOUT = 60_000

let current: WebSocket | undefined

/** Opens the app's only socket. It replaces the last one, whose messages are ignored from then on. */
export function openSocket(address: string, listeners: SocketListeners): void {
  closeSocket()
  const socket = new WebSocket(address)
  current = socket
  const patience = setTimeout(() => socket.close(), CONNECT_TIMEOUT)
  socket.onopen = () => clearTimeout(patience)
  socket.onmessage = ({ data }) => {
    if (socket === current) listeners.message(String(data))
  }
  socket.onclose = ({ code, reason }) => {
    clearTimeout(patience)
    if (socket === current) current = undefined
    listeners.close(code, reason)
  }
}

export function closeSocket(code = 1000, reason = ''): void {
  const socket = current
  current = undefined
  // Closing a socket that is still connecting makes browsers log an error with its whole address.
  if (socket?.readyState === WebSocket.CONNECTING) {
    socket.addEventListener('open', () => socket.close(code, reason))
  } else socket?.close(code, reason)
}
