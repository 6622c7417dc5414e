import { Monitoring } from '@/platform/reports'
import { addStageChangeListener, ARMS_STARTED, environment, shortVersionName, stage, type Stage } from '.'
import { MONITORING_PROJECT, type PerStage } from './settings'

const ENVIRONMENT_NAMES: PerStage<string> = { dev: 'local', qa: 'daily', sl: 'gray', lt: 'pre', prod: 'prod' }

export const monitoring = new Monitoring({
  pid: MONITORING_PROJECT,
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
  monitoring.setConfig({
    disabled: name === 'dev' && !ARMS_STARTED,
    environment: ENVIRONMENT_NAMES[name],
    imgUrl: environment.monitoringUrl,
  })
}

follow(stage)
addStageChangeListener((name) => follow(name as Stage))
