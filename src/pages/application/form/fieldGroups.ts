import type { ApplicationDetail, FieldGroups, FormDefinition } from '@/apis/customizedProcess'

/** The property's configuration of the form: the current one, or that at the time of the application. */
export function fieldGroups({
  definition,
  application,
}: {
  definition?: FormDefinition
  application?: ApplicationDetail
}): FieldGroups {
  const groups = definition?.showFields ?? application?.customFields.fields ?? {}
  const { common } = groups
  return common
    ? { ...groups, common: { ...common, applyValue: convertSettingsFormat(common.applyValue) } }
    : groups
}

/** Some groups only describe how the form looks. They aren't sent. */
export function withoutStatic(groups: FieldGroups): FieldGroups {
  return Object.fromEntries(Object.entries(groups).filter(([, group]) => !group.static))
}

/** The fields of the general form that the property can switch on and off, in their order. */
const KEYS = ['usePerson', 'gender', 'contactPhone', 'timeRange', 'photoAndVideo', 'attachment'] as const

export type ConfigurableField = (typeof KEYS)[number]

export interface FieldSetting {
  key: ConfigurableField
  enabled: boolean
  required: boolean
}

type Given = string | (Pick<FieldSetting, 'key'> & Partial<FieldSetting>)

/**
 * Returns one setting for each field. The configuration contains records, or only the names of the fields that are shown
 * and required. Fields that it doesn't mention are off.
 */
export function convertSettingsFormat(configured: unknown): FieldSetting[] {
  const entries = (configured ?? []) as Given[]
  if (entries.length > 0 && !['string', 'object'].includes(typeof entries[0])) {
    throw new Error('Unsupported data format')
  }
  const given = new Map(
    entries.map((entry) => {
      const { key, enabled = true, required = true } = typeof entry === 'string' ? { key: entry } : entry
      return [key, { enabled, required }]
    }),
  )
  return KEYS.map((key) => ({ key, ...(given.get(key) ?? { enabled: false, required: false }) }))
}
