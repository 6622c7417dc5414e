import { Capacitor } from '@capacitor/core'
import type { WebFetch } from '../webFetch'
import { toBase64 } from './base64'
import { encodedForPhones, Services, type ServiceAnswer, type ServiceRequest } from './ownPlugins'
import { LARGEST_PIECE, removeTemporaryFile, writeTemporaryFile } from './temporaryFiles'

interface Answer extends Omit<ServiceAnswer, 'body'> {
  body: string | Blob
}

/** The phone sends the request: the web view could only reach services that allow its origin. */
export const webFetch: WebFetch = async (url, init, content = 'text') => {
  const body = init.body instanceof FormData ? multipart(init.body) : init.body
  const request = new Request(new URL(url, location.href), { ...init, body })
  const { url: address, method, headers } = request
  const asked = { url: encodedForPhones(address), method, headers: Object.fromEntries(headers) }
  // Reading a video from a request would copy it again.
  const sent = body instanceof Blob ? body : body ? await request.blob() : undefined
  const asking = content === 'file' ? download(asked) : ask(asked, sent, init.signal)
  const answer = await untilAborted(asking, init.signal)
  return new Response(answer.body || null, {
    status: answer.status,
    // Some types contain a Chinese file name, which headers can't have here.
    headers: { 'Content-Type': answer.type.split(';')[0]!, Date: answer.date },
  })
}

/** Writes a form in the format in which it is sent. WebKit can't read a form with files from a request. */
function multipart(form: FormData): Blob {
  const boundary = `form-${Math.random()}`
  const parts: BlobPart[] = []
  for (const [name, value] of form) {
    parts.push(`--${boundary}\r\nContent-Disposition: form-data; name=${quoted(name)}`)
    if (value instanceof File) {
      const type = value.type || 'application/octet-stream'
      parts.push(`; filename=${quoted(value.name)}\r\nContent-Type: ${type}`)
    }
    parts.push('\r\n\r\n', value, '\r\n')
  }
  return new Blob([...parts, `--${boundary}--\r\n`], { type: `multipart/form-data; boundary=${boundary}` })
}

const quoted = (text: string) => `"${text.replace(/["\r\n]/g, encodeURIComponent)}"`

/** The file for a body that is too large to pass on as one text. The phone deletes what remains. */
const pathOf = (file: string) => `transfers/${file}`

/** Starts with the time, because requests from before a restart may still be running. */
let latestFile = Date.now()
const nextFile = () => String((latestFile += 1))

async function ask(
  request: ServiceRequest,
  body?: Blob,
  signal?: AbortSignal | null,
): Promise<ServiceAnswer> {
  if (!body) return Services.ask(request)
  if (body.size <= LARGEST_PIECE) return Services.ask({ ...request, body: await toBase64(body) })
  const path = pathOf(nextFile())
  try {
    const bodyFile = await writeTemporaryFile(path, body)
    // After a timeout the user may send again, so this request must not be sent any more.
    signal?.throwIfAborted()
    return await Services.ask({ ...request, bodyFile })
  } finally {
    // Also removes a file that was only partly written to a full phone.
    void removeTemporaryFile(path)
  }
}

async function download(request: ServiceRequest): Promise<Answer> {
  const answerFile = nextFile()
  try {
    const answer = await Services.ask({ ...request, answerFile })
    return { ...answer, body: await (await fetch(Capacitor.convertFileSrc(answer.body))).blob() }
  } finally {
    void removeTemporaryFile(pathOf(answerFile))
  }
}

function untilAborted(answer: Promise<Answer>, signal?: AbortSignal | null): Promise<Answer> {
  return new Promise((resolve, reject) => {
    signal?.addEventListener('abort', () => reject(signal.reason))
    answer.then(resolve, reject)
  })
}
