/*
 * Checks that mallOf finds a mall by project within the site's own city.
 */
import { expect, test } from 'vitest'
import type { CityEntry } from '@/apis/hiveView'
import type { Format } from '@/environment/formats'
import { mallOf } from './mall'

test("a site's mall belongs to the same project and the same city", () => {
  const site = (id: string, projectId: string, format: Format) => ({ id, projectId, format })
  // "other mall" comes first, so taking any RETAIL site would fail. "far office" shares project
  // "a", but its city has no mall.
  const cities = [
    { lbs: [site('office', 'a', 'OFFICE'), site('other mall', 'b', 'RETAIL'), site('mall', 'a', 'RETAIL')] },
    { lbs: [] },
    { lbs: [site('far office', 'a', 'OFFICE')] },
  ] as CityEntry[]
  expect(mallOf(cities, 'office')?.id).toBe('mall')
  expect(mallOf(cities, 'far office')).toBeUndefined()
  expect(mallOf(cities, undefined)).toBeUndefined()
})
