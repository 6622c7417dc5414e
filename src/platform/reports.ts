import { masked } from './masking'
import { followPages, topPage } from './pages'
import { isText } from './shapes'
import { storage } from './storage'
import { getDeviceId } from './system'

type Report = Record<string, unknown>

const WAIT = 15_000
const LARGEST_BATCH = 100
/** In bytes: browsers take no more than 64 KB for a page that may close. */
const LARGEST_BEACON = 60_000

/**
 * Collects reports and sends them in batches, without ever holding the app up: a batch that doesn't arrive is
 * lost. Whoever reports leaves out tokens, signed orders and document numbers.
 */
export class Reporter {
  /** As JSON. */
  private batch: string[] = []
  private size = 0
  private timer: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly address: () => string) {
    addEventListener('pagehide', () => this.send())
    // Phones end apps that are out of sight without a word. The window hears of it after the document.
    addEventListener('visibilitychange', () => document.hidden && this.send())
  }

  add(report: Report): void {
    const entry = JSON.stringify({ ...report, time: Date.now() })
    const size = new TextEncoder().encode(entry).length
    if (this.size + size > LARGEST_BEACON) this.send()
    this.batch.push(entry)
    this.size += size
    if (this.batch.length >= LARGEST_BATCH) this.send()
    else this.timer ??= setTimeout(() => this.send(), WAIT)
  }

  send(): void {
    clearTimeout(this.timer)
    this.timer = undefined
    const { batch } = this
    this.batch = []
    this.size = 0
    const address = this.address()
    if (batch.length === 0 || !address) return
    const body = `[${batch.join()}]`
    try {
      if (!navigator.sendBeacon(address, body)) {
        fetch(address, { method: 'POST', body }).catch(() => undefined)
      }
    } catch {
      // iPhones throw for what is no web address, as "/reports" is none in a packaged app.
    }
  }
}

/** Fields of the address that the app was opened with that tell which campaign brought the user. */
const CAMPAIGN_FIELD = /^(utm_\w+|sa_utm|tpName)$/
const USER_KEY = 'ANALYTICS_USER'

/**
 * The analytics service: events with the properties that all of them share. Launches, shows and hides of the app, page
 * views and taps are reported by themselves.
 */
export class Analytics {
  private hasStarted = false
  private readonly reporter = new Reporter(() => this.address)

  private address = ''
  /** What the link that opened the app tells of the campaign behind it. */
  readonly campaign = campaign()

  /** `common` are the properties of the moment. */
  constructor(private readonly common: () => Report = () => ({})) {}

  /** What was reported before goes to the address of before. */
  configure(address: string): void {
    if (address !== this.address) this.reporter.send()
    this.address = address
  }

  start(): void {
    if (this.hasStarted) return
    this.hasStarted = true
    this.track('app_launch')
    document.addEventListener('visibilitychange', () => this.track(document.hidden ? 'app_hide' : 'app_show'))
    followPages((page, isShown) =>
      this.track(isShown ? 'page_show' : 'page_leave', { page: page.options.path }),
    )
    document.addEventListener('click', ({ target }) => this.trackTap(target), { capture: true })
  }

  track(event: string, fields: Report = {}): void {
    if (!this.hasStarted) return
    this.reporter.add({ event, distinct_id: this.user(), ...this.common(), ...this.campaign, ...fields })
  }

  /** The phone, until somebody signs in. */
  user(): string {
    return storage.read(USER_KEY, isText) ?? getDeviceId()
  }

  /** From now on the events are this user's, also after the next start; before, they were the phone's. */
  login(userId: string): void {
    storage.write(USER_KEY, userId)
  }

  logout(): void {
    storage.remove(USER_KEY)
  }

  /** What stands on an element may be personal, so only its kind is told, and the name that its page gave it. */
  private trackTap(target: EventTarget | null): void {
    const element = target instanceof Element && target.closest('button, a, input, [role]')
    if (!element) return
    const element_type = element.getAttribute('role') ?? element.localName
    this.track('element_click', { element_type, element_id: element.id, page: topPage.value?.options.path })
  }
}

/** A link may carry them before or behind the page that it opens. */
function campaign(): Record<string, string> {
  const [, pageQuery = ''] = location.hash.split('?')
  const fields = [...new URLSearchParams(location.search), ...new URLSearchParams(pageQuery)]
  return Object.fromEntries(fields.filter(([name]) => CAMPAIGN_FIELD.test(name)))
}

export interface MonitoringConfig {
  pid: string
  tag: string
  environment: string
  region: string
  imgUrl: string
  release: string
  sendResource: boolean
  enableSPA: boolean
  behavior: boolean
  enableLinkTrace: boolean
  enableConsole: boolean
  disableHook: boolean
  disabled: boolean
  uid: string
  setUsername: () => string
  /** "1" on a weak network, else "0". */
  c2: string
  /** The current site. */
  c3: string
}

/** The front-end monitoring service: page views, finished calls and the context they ran in. */
export class Monitoring {
  private readonly reporter = new Reporter(() => this.config.imgUrl ?? '')
  private pageview = traceId()

  constructor(private config: Partial<MonitoringConfig>) {
    followPages((page, isShown) => {
      if (isShown) this.pageShow(page.options.path)
    })
  }

  setConfig(config: Partial<MonitoringConfig>): void {
    this.config = { ...this.config, ...config }
  }

  getConfig(): Partial<MonitoringConfig> {
    return this.config
  }

  private pageShow(page: string): void {
    this.pageview = traceId()
    this.report({ type: 'page', page })
  }

  getTraceId(): { 'EagleEye-TraceID': string } {
    return { 'EagleEye-TraceID': traceId() }
  }

  getPageviewId(): { 'EagleEye-SessionID': string } {
    return { 'EagleEye-SessionID': this.pageview }
  }

  api(
    url: string,
    success: boolean,
    duration: number,
    code: string,
    message: string,
    beginTime: number,
    traceId: string,
    sessionId: string,
  ): void {
    const call = { url: masked(url), success, duration, code, message: masked(message) }
    this.report({ type: 'api', ...call, beginTime, traceId, sessionId })
  }

  private report(report: Report): void {
    const { disabled, pid, tag, environment, release, uid, c2, c3 } = this.config
    if (!disabled) this.reporter.add({ pid, tag, environment, release, uid, c2, c3, ...report })
  }
}

function traceId(): string {
  return Array.from(crypto.getRandomValues(new Uint8Array(15)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('')
}
