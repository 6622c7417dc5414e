import { Hono } from 'hono'
import { APP_PACKAGE } from '../../src/environment/settings'
import { version } from '../../package.json'
import { Choice } from '../operator/choices'

const update = new Choice('App update', ['none', 'forced'])

function versionFile() {
  const newest =
    update.value === 'forced' ? { version: '99.0.0', forceUpdate: 1 } : { version, forceUpdate: 0 }
  return { [APP_PACKAGE.id]: { android: newest, ios: newest } }
}

/** The version file, under the paths of both test and release stages. */
export const packages = new Hono()
  .get('/app/app_info.json', (context) => context.json(versionFile()))
  .get('/app_info.json', (context) => context.json(versionFile()))
