import { Monitoring } from '@/platform/reports'
import { addStageChangeListener, ARMS_STARTED, shortVersionName, stage, type Stage } from '.'
import { MONITORING, type PerStage } from './settings'

const ENVIRONMENT_NAMES: PerStage<string> = { dev: 'local', qa: 'daily', sl: 'gray', lt: 'pre', prod: 'prod' }

export const monitoring = new Monitoring({
  ...MONITORING,
  tag: 'APP-PLUS',
  region: 'cn',
  release: shortVersionName,
  sendResource: true,
  enableSPA: true,
  behavior: true,
  enableLinkTrace: true,
  enableConsole: true,
  disableHook: false,
})

function follow(name: Stage): void {
  monitoring.setConfig({ disabled: name === 'dev' && !ARMS_STARTED, environment: ENVIRONMENT_NAMES[name] })
}

follow(stage)
addStageChangeListener((name) => follow(name as Stage))
