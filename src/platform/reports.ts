import { masked } from './masking'
import { followPages, topPage } from './pages'
import { isText } from './shapes'
import { storage } from './storage'
import { getDeviceId } from './system'

type Report = Record<string, unknown>

const WAIT = 15_000
const LARGEST_BATCH = 100
/** In bytes. Browsers limit what a closing page can send to 64 KB. */
const LARGEST_BEACON = 60_000

/**
 * Collects reports and sends them in batches. Never delays the app: a batch that fails is lost. Callers must leave out
 * tokens, signed orders and document numbers.
 */
export class Reporter {
  /** As JSON. */
  private batch: string[] = []
  private size = 0
  private timer: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly address: () => string) {
    addEventListener('pagehide', () => this.send())
    // Phones end apps in the background without notice. Listens on the window, which is notified after the document.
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
      // `sendBeacon` throws on iPhones if the address isn't a web address, such as "/reports" in a packaged app.
    }
  }
}

/** Address fields that name the campaign which brought the user to the app. */
const CAMPAIGN_FIELD = /^(utm_\w+|sa_utm|tpName)$/
const USER_KEY = 'ANALYTICS_USER'

/**
 * The client of the analytics service. Adds the shared properties to each event. Launches, shows and hides of the app,
 * page views and taps are reported automatically.
 */
export class Analytics {
  private hasStarted = false
  private readonly reporter = new Reporter(() => this.address)

  private address = ''
  /** The campaign fields of the link that opened the app. */
  readonly campaign = campaign()

  /** `common` returns the properties that all events share at the moment. */
  constructor(private readonly common: () => Report = () => ({})) {}

  /** Reports that were collected before are sent to the old address. */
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

  /** The id of the signed-in user. Without one, the id of the phone. */
  user(): string {
    return storage.read(USER_KEY, isText) ?? getDeviceId()
  }

  /** Assigns all further events to this user, also after a restart. */
  login(userId: string): void {
    storage.write(USER_KEY, userId)
  }

  logout(): void {
    storage.remove(USER_KEY)
  }

  /** Reports only the element's type and the name that the page gave it: its text may be personal. */
  private trackTap(target: EventTarget | null): void {
    const element = target instanceof Element && target.closest('button, a, input, [role]')
    if (!element) return
    const element_type = element.getAttribute('role') ?? element.localName
    this.track('element_click', { element_type, element_id: element.id, page: topPage.value?.options.path })
  }
}

/** The fields may be before or after the "#" of the address. */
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
  /** The id of the current site. */
  c3: string
}

/** The client of the monitoring service: page views, finished requests, and the context in which they ran. */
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
