import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => {
  vi.unstubAllEnvs()
  vi.resetModules()
})

test.each([
  ['prod', 'prod'],
  ['qa', 'dev'],
])('a build for stage %s, switched to "dev", runs in stage %s', async (mode, expected) => {
  vi.resetModules()
  vi.stubEnv('MODE', mode)
  const environment = await import('.')
  for (const choose of [environment.changeStage, environment.saveStage]) {
    if (mode === 'prod') expect(() => choose('dev')).toThrow()
    else choose('dev')
  }
  expect(environment.stage).toBe(expected)
  // Paths that begin with a slash are appended to it.
  expect(environment.environment.eventH5).not.toMatch(/\/$/)
})
