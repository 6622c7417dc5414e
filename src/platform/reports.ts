type Report = Record<string, unknown>

const WAIT = 15_000
const LARGEST_BATCH = 100

/**
 * Collects reports and sends them in batches, without ever holding the app up: a batch that doesn't arrive is
 * lost. Whoever reports leaves out tokens, signed orders and document numbers.
 */
export class Reporter {
  private batch: Report[] = []
  private timer: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly address: () => string) {
    addEventListener('pagehide', () => this.send())
  }

  add(report: Report): void {
    this.batch.push({ ...report, time: Date.now() })
    if (this.batch.length >= LARGEST_BATCH) this.send()
    else this.timer ??= setTimeout(() => this.send(), WAIT)
  }

  private send(): void {
    clearTimeout(this.timer)
    this.timer = undefined
    const address = this.address()
    if (this.batch.length > 0 && address) navigator.sendBeacon(address, JSON.stringify(this.batch))
    this.batch = []
  }
}

/** The analytics service: events with the properties that all of them share. */
export class Analytics {
  private properties: Report = {}
  private started = false
  private readonly reporter = new Reporter(() => this.address)

  private address = ''

  configure(address: string): void {
    this.address = address
  }

  registerProperties(properties: Report): void {
    this.properties = { ...this.properties, ...properties }
  }

  start(): void {
    this.started = true
  }

  track(event: string, fields: Report = {}): void {
    if (this.started) this.reporter.add({ event, ...this.properties, ...fields })
  }

  login(userId: string): void {
    this.registerProperties({ userId })
  }

  logout(): void {
    this.registerProperties({ userId: undefined })
  }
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

  constructor(private config: Partial<MonitoringConfig>) {}

  setConfig(config: Partial<MonitoringConfig>): void {
    this.config = { ...this.config, ...config }
  }

  getConfig(): Partial<MonitoringConfig> {
    return this.config
  }

  pageShow(page: string): void {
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
    this.report({ type: 'api', url, success, duration, code, message, beginTime, traceId, sessionId })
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
