import type { CertificateType } from '@/apis/accessControl'
import { getLang } from '@/lang'
import {
  DRIVE_LICENSE_RSG,
  HKM_REG,
  IDCARD_REG,
  NEW_FOREIGN_PERMANENT_RESIDENT_IDCARD_REG,
  OLD_FOREIGN_PERMANENT_RESIDENT_IDCARD_REG,
  OTHER_REG,
  PASSPORT_REG,
  TW_REG,
} from '@/utils/patterns'

/** The valid forms of the numbers of identity documents. */
const FORMS: Record<CertificateType, RegExp[]> = {
  IDCARD: [IDCARD_REG],
  PASSPORT: [PASSPORT_REG],
  HKM: [HKM_REG],
  TWRP: [TW_REG],
  FPRIDCARD: [NEW_FOREIGN_PERMANENT_RESIDENT_IDCARD_REG, OLD_FOREIGN_PERMANENT_RESIDENT_IDCARD_REG],
  DRIVELICENSE: [DRIVE_LICENSE_RSG],
  OTHER: [OTHER_REG],
}

export function isNumberOf(type: CertificateType, number: string): boolean {
  return FORMS[type].some((form) => form.test(number))
}

/** Returns the number as the document has it. People also write "h1234 5678 90" for "H1234567890". */
export function numberOf(type: CertificateType, text: string): string {
  const number = text.normalize('NFKC').replace(/\s/g, '')
  return isNumberOf(type, number) ? number : number.toUpperCase()
}

export function certificateOptions(): { value: CertificateType; text: string }[] {
  const texts = getLang('pages.access.temporaryVisitor.temporaryVisitorMsg')
  return [
    { value: 'IDCARD', text: texts.idcardName },
    { value: 'PASSPORT', text: texts.passportName },
    { value: 'HKM', text: texts.HKMName },
    { value: 'TWRP', text: texts.TWRPName },
    { value: 'FPRIDCARD', text: texts.FPRIdcardName },
    { value: 'DRIVELICENSE', text: texts.driveLicense },
    { value: 'OTHER', text: texts.otherDocument },
  ]
}
