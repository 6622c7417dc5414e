import { shallowRef } from 'vue'
import { brandAndAgreementCheck, type AgreementCheck } from '@/apis/profile'
import type { Agreement } from '@/app/agreementTitle'
import { hasAgreedOnDevice } from '@/app/consent'
import { trackObj, type TrackFactory } from '@/app/tracking'
import { getSystemInfo } from '@/platform/system'
import { useAppStore } from '@/store/app'
import type { Brand } from '@/store/records'

/** Scene under which the analytics service knows the home tab. */
const HOME_SCENE = 1

/** The brand's agreements that await an answer. */
export function openAgreements(
  { membershipAgreementReminder, privacyPolicyReminder }: AgreementCheck,
  { protocolName, privacyPolicyName }: Pick<Brand, 'protocolName' | 'privacyPolicyName'>,
): Agreement[] {
  return [
    ...(membershipAgreementReminder === 0 && protocolName ? (['protocol'] as const) : []),
    ...(privacyPolicyReminder === 0 && privacyPolicyName ? (['privacy'] as const) : []),
  ]
}

/** Looks, at every show of the home tab, whether the user has to be asked for an agreement. */
export function useAgreements() {
  const store = useAppStore()
  /** While it is there, the reminder is open. */
  const reminder = shallowRef<{ agreements: Agreement[]; trackers: Record<Agreement, TrackFactory> }>()

  /** The latest question, which doesn't wait until the site of the last time is known anew. */
  let asked: { lbsId?: string; answer?: Promise<AgreementCheck | undefined> } = {}

  function ask(): void {
    const { brandId, lbsId, isLogin } = store
    asked = { lbsId }
    if (isLogin && brandId) {
      asked.answer = brandAndAgreementCheck({ brandId, lbsId }).catch(() => undefined)
    }
  }

  /** The names of the agreements come with the site. */
  async function remind(): Promise<void> {
    if (asked.lbsId !== store.lbsId) ask()
    const brand = store.brandDefault
    const { agreementTrackObject, privacyTrackObject } = trackObj(HOME_SCENE, brand)
    const answer = store.isLogin ? await asked.answer : askOnDevice()
    if (store.brandDefault !== brand) return remind()
    if (!answer) return
    const agreements = openAgreements(answer, brand)
    const trackers = { protocol: agreementTrackObject, privacy: privacyTrackObject }
    reminder.value = agreements.length > 0 || !store.isLogin ? { agreements, trackers } : undefined
  }

  /** Apple has guests agree, too, once on each phone. */
  function askOnDevice(): AgreementCheck | undefined {
    const isAsked = store.lbsId && getSystemInfo().platform === 'ios' && !hasAgreedOnDevice()
    return isAsked ? { membershipAgreementReminder: 0, privacyPolicyReminder: 0 } : undefined
  }

  return { reminder, ask, remind }
}
