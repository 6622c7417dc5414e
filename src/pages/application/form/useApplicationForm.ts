import { computed, provide, ref, shallowRef, toRaw, watch, type InjectionKey } from 'vue'
import type { Application, ApplicationDetail, CustomFields, FormDefinition } from '@/apis/customizedProcess'
import type { Action } from '@/app/page/useAction'
import { useForm, type Rule } from '@/app/page/useForm'
import { getLang, t } from '@/lang'
import { showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'
import { roomIdsOf, type Tenant, type TenantRoom } from '../tenants'
import { fieldGroups, withoutStatic } from './fieldGroups'
import { officeCopy, type OfficeCopy } from './officeCopy'
import { phoneOf, required } from './rules'
import type { UploadItem } from './uploadItem'

/**
 * "LAUNCH" sends a new application, and "READ" shows one. In "DETAIL" and "BACK", the user edits an existing one, and
 * the service says which fields they may change. In "APPROVE", nothing can be changed.
 */
export type FormMode = 'LAUNCH' | 'READ' | 'DETAIL' | 'BACK' | 'APPROVE'

/** The props that a page passes to its form. */
export interface FormProps {
  mode: FormMode
  tenants: readonly Tenant[]
  /** For a new application: the form as the property has configured it. */
  definition?: FormDefinition
  /** In all other modes: the existing application. */
  application?: ApplicationDetail
  send?: Action<[Application]>
}

/** The fields that all forms have. */
export interface SharedFields {
  tenantName: string
  /** The ids of the chosen rooms. */
  scopes: string[]
  remark: string
}

/** If a form has these fields, they are filled in with the user's data. */
type KnownFields = Partial<
  Record<'applicationPerson' | 'contactPerson' | 'usePerson' | 'contactPhone', string>
> &
  Record<string, unknown>
const PERSONS = ['applicationPerson', 'contactPerson', 'usePerson'] as const

interface Filled<Own> {
  /** The form's own fields. */
  fields: Own
  remark: string
  /** The chosen rooms, in the order of the building. */
  rooms: readonly TenantRoom[]
}

interface Content {
  /** The form's own fields as they are sent. By default, they are sent unchanged. */
  own?: Record<string, unknown>
  attachments?: readonly UploadItem[]
  /** The summary for the back office. Some forms have none. */
  office?: OfficeCopy
}

export interface FormSetup<Own> {
  /** The form's own fields with their initial values. */
  start: Own
  /** Whether an application is for one room or several. */
  rooms: 'one' | 'several'
  /** Selects the room automatically if the tenant has only one. */
  takesOnlyRoom?: true
  /** The form's own rules, which follow those for tenant and rooms. A field with a rule is marked as required. */
  rules: readonly Rule<SharedFields & Own>[]
  /** Returns what is sent besides the shared fields. */
  write?: (filled: Filled<Own>) => Content
  /** Converts a sent application back to the form's fields. Needed if `write` changes them. */
  read?: (sent: CustomFields) => Partial<Own>
  /** The names with which the service locks fields, where they differ. */
  locks?: Partial<Record<keyof (SharedFields & Own), string>>
}

export const UPLOADING: InjectionKey<(isUploading: boolean) => void> = Symbol('uploading')

/** The logic that all application forms share. `<ApplicationForm :form>` draws the shared parts. */
export function useApplicationForm<Own extends KnownFields>(props: FormProps, setup: FormSetup<Own>) {
  type Fields = SharedFields & Own
  const { mode } = props
  const start: Fields = { tenantName: '', scopes: [], remark: '', ...setup.start }
  const rules: Rule<Fields>[] = [
    required('tenantName', 'validTenantNameTip'),
    required('scopes', 'validScopesTip'),
    ...setup.rules,
  ]
  const form = useForm(start, rules)
  const fields = form.fields as Fields

  const texts = computed(() => {
    const [launchTexts, detailTexts] = [
      getLang('pages.packageApply.applyLaunch'),
      getLang('pages.packageApply.applyDetail'),
    ]
    return mode === 'READ' ? { ...launchTexts, ...detailTexts } : { ...detailTexts, ...launchTexts }
  })

  const chosenTenant = shallowRef<Tenant>()
  const tenant = computed(() => (mode === 'LAUNCH' ? chosenTenant.value : props.tenants[0]))
  const allRooms = computed(() => tenant.value?.floors.flatMap(({ rooms }) => rooms) ?? [])

  function chooseTenant(chosen: Tenant): void {
    const earlier = chosenTenant.value
    if (chosen.tenantId === earlier?.tenantId) return
    chosenTenant.value = chosen
    const [room, ...others] = allRooms.value
    const scopes = setup.takesOnlyRoom && room && others.length === 0 ? [room.id] : []
    Object.assign(fields, { tenantName: chosen.tenantName, scopes })
    for (const field of PERSONS) {
      // Names that the user has written stay.
      const isFilledIn = !fields[field] || fields[field] === earlier?.userName
      if (field in fields && isFilledIn) Object.assign(fields, { [field]: chosen.userName })
    }
  }

  if (mode === 'LAUNCH') {
    if (props.tenants.length === 1) chooseTenant(props.tenants[0]!)
    if ('contactPhone' in fields) fillInPhone(fields)
  }

  watch(() => props.application, fillInApplication, { immediate: true })

  function fillInApplication(application?: ApplicationDetail): void {
    if (!application) return
    const { tenantName, remark } = application
    // A copy, because the form may change it.
    const customFields = structuredClone(toRaw(application.customFields))
    const sent = Object.entries({ remark, ...customFields, tenantName }).filter(
      ([field, value]) => field in start && value !== null && value !== undefined,
    )
    const scopes = roomIdsOf(customFields.scopes)
    Object.assign(fields, Object.fromEntries(sent), setup.read?.(customFields), { scopes })
  }

  function isLocked(field: keyof Fields & string): boolean {
    if (mode === 'LAUNCH' || mode === 'READ') return false
    const open = mode === 'APPROVE' ? undefined : props.application?.configNode?.customFields
    return !open?.[setup.locks?.[field] ?? field]
  }

  const uploads = ref(0)
  provide(UPLOADING, (isUploading) => (uploads.value += isUploading ? 1 : -1))

  function submit(): void {
    if (uploads.value > 0) showToast({ title: t('pages.faceUpload.faceUploda.uploading') })
    else if (form.check()) void props.send?.run(application())
  }

  function application(): Application {
    const { tenantName, scopes, remark } = fields
    const rooms = allRooms.value.filter(({ id }) => scopes.includes(id))
    const ownFields = Object.fromEntries(
      Object.keys(setup.start).map((field) => [field, fields[field as keyof Fields]]),
    ) as Own
    if (ownFields.contactPhone) Object.assign(ownFields, { contactPhone: phoneOf(ownFields.contactPhone) })
    const {
      own = ownFields,
      attachments = [],
      office,
    } = setup.write?.({ fields: ownFields, remark, rooms }) ?? {}
    return {
      tenantName,
      tenantId: tenant.value!.tenantId,
      remark,
      formId: props.definition!.id,
      customFields: {
        fields: withoutStatic(fieldGroups(props)),
        scopes: setup.rooms === 'one' ? scopes[0]! : scopes,
        remark,
        ...own,
        ...(office && { tenantName }),
      },
      attachments: attachments.map(({ name, type, url }) => ({ name, type, url })),
      oaContent: officeCopy(rooms, office),
    }
  }

  return {
    props,
    fields,
    /** Some labels change once the application was sent. */
    get texts() {
      return texts.value
    },
    isRead: mode === 'READ',
    hasOneRoom: setup.rooms === 'one',
    get tenant() {
      return tenant.value
    },
    get allRooms() {
      return allRooms.value
    },
    chooseTenant,
    chooseRooms: (ids: string[]) => (fields.scopes = ids),
    /** The props for the row of a field: `v-bind="form.row('contactPhone')"`. */
    row: (field: keyof Fields & string) => ({
      required: rules.some(([ruled]) => ruled === field),
      disabled: isLocked(field),
      complaint: form.complaints[field],
      isRead: mode === 'READ',
    }),
    submit,
  }
}

/** The part of a form that `<ApplicationForm>` needs. */
export type ApplicationFrame = Omit<ReturnType<typeof useApplicationForm<Record<never, never>>>, 'row'> & {
  row(field: keyof SharedFields): RowState
}

export interface RowState {
  required: boolean
  disabled: boolean
  complaint?: string
  /** The row only shows its value. */
  isRead: boolean
}

/** The user's record may load later, and must not overwrite what they have written. */
function fillInPhone(fields: KnownFields): void {
  let filledIn = ''
  watch(
    () => useAppStore().userInfo.data,
    (user) => {
      if (!user || (fields.contactPhone && fields.contactPhone !== filledIn)) return
      filledIn = user.phoneNumber
      fields.contactPhone = filledIn
    },
    { immediate: true },
  )
}
