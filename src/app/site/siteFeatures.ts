import type { BuildingDetail } from '@/apis/hiveView'
import type { ApplicationConfiguration } from '@/store/records'

export const configurationsOf = (buildings: readonly BuildingDetail[]) =>
  buildings.flatMap(({ applicationConfiguration = [] }) => applicationConfiguration)

/**
 * Joins the configurations of a site's buildings. A feature is available if any building offers it. Of different texts,
 * the first one counts, except for `accessForm`: there "MBTR" always wins.
 */
export function mergeConfigurations(
  configurations: readonly ApplicationConfiguration[],
  hasAutoPoints: boolean,
): ApplicationConfiguration {
  const merged: Record<string, unknown> = {}
  for (const configuration of configurations) {
    for (const [key, value] of Object.entries(configuration)) {
      // Green points are earned by recycling, so buildings without recycling have none.
      const isOffered = key !== 'enableGreenIntegral' || Boolean(configuration.robotRecoverySwitch)
      if (key === 'accessForm' && value === 'MBTR') merged[key] = value
      else merged[key] ||= isOffered && value
    }
    merged.autoPointsSwitch = hasAutoPoints
  }
  return merged
}
