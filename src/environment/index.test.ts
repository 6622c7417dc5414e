import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => {
  vi.unstubAllEnvs()
  vi.resetModules()
})

test.each([
  ['prod', 'prod'],
  ['qa', 'dev'],
])('a build for %s ends up in %s', async (mode, expected) => {
  vi.resetModules()
  vi.stubEnv('MODE', mode)
  const environment = await import('.')
  for (const choose of [environment.changeStage, environment.saveStage]) {
    if (mode === 'prod') expect(() => choose('dev')).toThrow()
    else choose('dev')
  }
  expect(environment.stage).toBe(expected)
  // The paths of a partner's pages are put behind it.
  expect(environment.environment.eventH5).not.toMatch(/\/$/)
})
