import { reactive, ref, shallowReactive, shallowRef, watch } from 'vue'
import type { InvitationDetail, InvitationRequest, InvitedVisitor } from '@/apis/accessControl'
import { showFailure } from '@/apis/config/failures'
import { getAreaNameByCodeAPI } from '@/apis/countryCode'
import { useForm, type Form } from '@/app/page/useForm'
import { useWhileMounted } from '@/app/page/useWhileMounted'
import { soon } from '@/app/soon'
import { isRented } from '@/app/user/identities'
import { isWrongNumber, plainNumber, zoneCode, zoneCodeOf, type ZoneCode } from '@/app/user/phoneNumbers'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'
import { getTodayDate } from '@/utils/dates'
import { loadUnit, type VisitPlace, type VisitUnit } from './places'
import { visitStart, type VisitTime } from './visitTime'

export interface Guest {
  name: string
  gender: 1 | 2 | undefined
  zone: ZoneCode
  phone: string
}

const MOST_GUESTS = 10
export const LONGEST_REASON = 60

/** The form for an invitation, with its rules. */
export function useInvitationForm() {
  const places = shallowRef<readonly VisitPlace[]>([])
  const unit = shallowRef<VisitUnit>()
  const guests = shallowReactive<Form<Guest>[]>([])
  const form = useForm(
    {
      place: undefined as string | undefined,
      floors: [] as string[],
      date: '',
      time: '' as VisitTime,
      subject: '',
    },
    [
      ['place', ({ place: id }) => id, () => t('pages.access.accessAdd.placePlaceholder')],
      // The form may have been open overnight.
      ['date', ({ date }) => date >= getTodayDate(), () => t('pages.access.accessAdd.datePlaceholder')],
      [
        'subject',
        ({ subject }) => subject.length <= LONGEST_REASON,
        () => t('pages.access.accessAdd.visitorReasonMaxLength'),
      ],
      [
        'time',
        ({ date, time }) => visitStart(date, time),
        () => t('pages.access.accessAdd.accessAddDateLine'),
      ],
      [
        'floors',
        ({ floors }) => floors.length > 0,
        () => t('pages.access.temporaryVisitor.temporaryVisitorMsg.chooseFloor'),
      ],
    ],
  )
  const { fields } = form

  // --- The place ---------------------------------------------------------------------------------------------------

  const place = () => places.value.find(({ id }) => id === fields.place)
  const whileMounted = useWhileMounted()
  /** The floors of the earlier invitation, to select them again. */
  let earlierFloors: string[] = []

  watch(
    () => fields.place,
    async (id) => {
      unit.value = undefined
      fields.floors = []
      const chosen = place()
      if (!chosen) return
      try {
        const found = await whileMounted(loadUnit(chosen))
        if (fields.place !== id) return
        const ids = found.floors.map(({ floorId }) => floorId)
        unit.value = found
        fields.floors = ids.length === 1 ? ids : ids.filter((floor) => earlierFloors.includes(floor))
      } catch (failure) {
        showFailure(failure)
        if (fields.place === id) fields.place = undefined
      }
    },
    // Clears the data of the previous place immediately.
    { flush: 'sync' },
  )

  // --- The time ----------------------------------------------------------------------------------------------------

  function chooseDate(date: string): void {
    fields.date = date
    fields.time = date === getTodayDate() ? '' : '09:00'
  }

  // --- The guests --------------------------------------------------------------------------------------------------

  /** The host's own country code. Most of their guests have the same. */
  const usualZone = ref(zoneCode())
  const user = useAppStore().userInfo.data
  /** Loads at the same time as the places. */
  const hostsZone = user && zoneOf(user.areaCode)

  /** Returns false if there are as many guests as the service accepts. */
  function addGuest(guest: Partial<Guest> = {}): boolean {
    if (guests.length === MOST_GUESTS) {
      showToast({ title: t('pages.access.accessAdd.visitorMax'), duration: 1000 })
      return false
    }
    guests.push(newGuest({ name: '', gender: undefined, zone: usualZone.value, phone: '', ...guest }))
    return true
  }

  const phoneOf = ({ fields: { phone, zone } }: Form<Guest>) => plainNumber(phone, zone)

  /** Returns the first guest with the same number as an earlier one. */
  function firstDuplicate(): Form<Guest> | undefined {
    return guests.find((guest, index) =>
      guests.slice(0, index).some((earlier) => phoneOf(earlier) === phoneOf(guest)),
    )
  }

  // --- The whole form ----------------------------------------------------------------------------------------------

  /**
   * Fills in the places that can be chosen, and the values of an earlier invitation, if there is one. The places may
   * load again later, which keeps everything else that the host has entered.
   */
  async function fill(found: readonly VisitPlace[], earlier?: InvitationDetail): Promise<void> {
    places.value = found
    // Starts to load the floors while the guests are being filled in.
    if (!place()) choosePlace(earlier)
    if (guests.length > 0) return
    const [zone, ...invited] = await Promise.all([
      hostsZone ?? zoneOf(useAppStore().userInfo.data?.areaCode),
      ...(earlier?.visitors ?? []).map(guestFrom),
    ])
    // The places of another site may have loaded meanwhile.
    if (guests.length > 0) return
    fields.date = getTodayDate()
    usualZone.value = zone
    for (const guest of invited) addGuest(guest)
    if (guests.length === 0) addGuest()
  }

  /** Selects the place of the earlier invitation, or the only one. */
  function choosePlace(earlier?: InvitationDetail): void {
    earlierFloors = earlier?.inviteFloors.map(({ floorId }) => floorId) ?? []
    const selected = earlier
      ? (places.value.find((known) => isHomeOf(earlier, known)) ??
        places.value.findLast(
          ({ identity }) => isRented(earlier.tenantId) && identity.companyNumber === earlier.tenantId,
        ))
      : places.value.length === 1
        ? places.value[0]
        : undefined
    fields.place = selected?.id
  }

  /** Shows the first thing that is missing or wrong. Returns true if there is none. */
  function check(): boolean {
    const areGuestsGood = () =>
      guests.every((guest, index) => guest.check() && (index > 0 || form.check('subject')))
    if (!form.check('place', 'date') || !areGuestsGood() || !form.check('time')) return false
    if (firstDuplicate()) {
      showToast({ title: t('pages.access.accessAdd.dbPhone') })
      return false
    }
    return form.check('floors')
  }

  function request(): InvitationRequest {
    const { auditType } = place()!.identity
    const { project, tenantId, tenantName, floors } = unit.value!
    return {
      businessType: auditType === 'OFFICE' ? 'MARKET_OFFICE' : auditType,
      projectId: project.id,
      projectName: project.name,
      tenantId,
      tenantName,
      inviteFloors: floors.filter(({ floorId }) => fields.floors.includes(floorId)),
      inviteVisitors: guests.map((guest) => ({
        chinaCitizen: true,
        visitorEmail: '',
        visitorName: guest.fields.name,
        visitorPhone: phoneOf(guest),
        gender: guest.fields.gender!,
        areaCode: guest.fields.zone.areaCode,
      })),
      subject: fields.subject,
      visitStartDate: visitStart(fields.date, fields.time)!,
    }
  }

  return { form, places, unit, guests, fill, chooseDate, addGuest, check, request }
}

/** The tenant's id is not enough: a household may rent several homes, and homes without a tenant share one id. */
function isHomeOf({ tenantName, inviteFloors }: InvitationDetail, { identity }: VisitPlace): boolean {
  const { auditType, buildingNumber, buildingName } = identity
  const isInBuilding = inviteFloors.some(({ buildingId }) => buildingId === buildingNumber)
  return auditType !== 'OFFICE' && isInBuilding && buildingName.endsWith(`-${tenantName}`)
}

function newGuest(guest: Guest): Form<Guest> {
  return useForm(guest, [
    ['name', ({ name }) => name.trim(), () => t('pages.access.accessAdd.namePlaceholder')],
    ['gender', ({ gender }) => gender, () => t('pages.access.accessAdd.genderPlaceholder')],
    ['phone', ({ phone }) => phone, () => t('pages.login.phPhoneNumber')],
    [
      'phone',
      ({ phone, zone }) => !isWrongNumber(phone, zone),
      () => t('apis.getSmsUpdatePhoneCode.inputError'),
    ],
  ])
}

async function guestFrom({
  visitorName,
  gender,
  visitorPhone,
  areaCode,
}: InvitedVisitor): Promise<Partial<Guest>> {
  return {
    name: visitorName,
    gender,
    phone: visitorPhone,
    ...(areaCode && { zone: await zoneOf(areaCode) }),
  }
}

/** Returns a country code with the names of its region. If these can't be loaded, the code alone is enough. */
async function zoneOf(known?: string): Promise<ZoneCode> {
  const areaCode = known || zoneCode().areaCode
  const zone = reactive({ zh: areaCode, en: areaCode, areaCode })
  await soon(getAreaNameByCodeAPI({ areaCode }), (found) => Object.assign(zone, zoneCodeOf(found)))
  return zone
}
