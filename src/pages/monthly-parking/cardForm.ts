import type { MonthParkingOrderRequest, UploadedPhoto } from '@/apis/monthlyParking'
import type { Rule } from '@/app/page/useForm'
import { isWrongNumber, plainNumber, zoneCode, type ZoneCode } from '@/app/user/phoneNumbers'
import { getLang, t } from '@/lang'
import { periodRule } from './cardPeriod'

/** A photo of a document: its path on the phone, and its record in the service. */
export type Paper = UploadedPhoto & { path: string }

/** The fields for a car with a parking card, and for its driver. */
export interface CardFields {
  plateNo: string
  brandModel: string
  color: string
  /** At most one photo. */
  licence: readonly Paper[]
  documents: readonly Paper[]
  /** The number of uploads that are running. */
  uploads: number
  ownerName: string
  zone: ZoneCode
  phone: string
}

export const emptyCardFields = (): CardFields => ({
  plateNo: '',
  brandModel: '',
  color: '',
  licence: [],
  documents: [],
  uploads: 0,
  ownerName: '',
  zone: zoneCode(),
  phone: '',
})

const texts = () => getLang('pages.packageParking.application')

export const periodRules = (projectId: () => string): Rule<{ start: string; end: string }>[] => [
  ['start', ({ start }) => start, () => texts().components.timeSelect.startTitle],
  // The form may have been open overnight.
  [
    'start',
    ({ start }) => start >= periodRule(projectId()).firstStart(),
    () => t('apis.addInvite.timeError'),
  ],
  ['end', ({ start, end }) => end >= start, () => t('apis.addInvite.timeError')],
]

export const CAR_RULES: Rule<CardFields>[] = [
  ['uploads', ({ uploads }) => uploads === 0, () => t('pages.faceUpload.faceUploda.uploading')],
  ['plateNo', ({ plateNo }) => plateNo, () => texts().plateNoPlaceholder],
  ['brandModel', ({ brandModel }) => brandModel.trim(), () => texts().brandPlaceholder],
  ['color', ({ color }) => color.trim(), () => texts().colorPlaceholder],
  ['licence', ({ licence }) => licence.length === 1, () => texts().userLicensePhotoPlaceholder],
]

export const OWNER_RULES: Rule<CardFields>[] = [
  ['ownerName', ({ ownerName }) => ownerName.trim(), () => texts().userInfoPlaceholder],
  ['phone', ({ phone }) => phone.trim(), () => texts().userPhoneNumberPlaceholder],
  ['phone', ({ phone, zone }) => !isWrongNumber(phone, zone), () => texts().phoneToast],
]

/** Returns the fields in the form that the service expects. */
export function cardRequest(fields: CardFields) {
  const filed = ({ fileID, fileName }: Paper): UploadedPhoto => ({ fileID, fileName })
  return {
    plateNo: fields.plateNo,
    brandModel: fields.brandModel,
    color: fields.color,
    cardOwnerName: fields.ownerName,
    cardOwnerPhoneNumber: plainNumber(fields.phone, fields.zone),
    cardOwnerPhoneAreaCode: fields.zone.areaCode,
    vehicleUserLicense: fields.licence.map(filed),
    vehicleUserIDCard: [],
    vehicleUserOtherInfo: fields.documents.map(filed),
  } satisfies Partial<MonthParkingOrderRequest>
}

/** Cuts a text to the service's maximum length, and then trims it. */
export const cut = (text: string, length: number) => text.slice(0, length).trim()
