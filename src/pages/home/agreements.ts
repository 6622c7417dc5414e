import { shallowRef } from 'vue'
import { brandAndAgreementCheck, type AgreementCheck } from '@/apis/profile'
import { trackObj, type TrackFactory } from '@/app/reports/tracking'
import type { Agreement } from '@/app/session/agreementTitle'
import { hasAgreedOnDevice } from '@/app/session/consent'
import { getSystemInfo } from '@/platform/system'
import { useAppStore } from '@/store/app'
import type { Brand } from '@/store/records'

/** The number of the home tab in events. */
const HOME_SCENE = 1

/** Returns the brand's agreements that the user hasn't accepted yet. */
export function pendingAgreements(
  { membershipAgreementReminder, privacyPolicyReminder }: AgreementCheck,
  { protocolName, privacyPolicyName }: Pick<Brand, 'protocolName' | 'privacyPolicyName'>,
): Agreement[] {
  return [
    ...(membershipAgreementReminder === 0 && protocolName ? (['protocol'] as const) : []),
    ...(privacyPolicyReminder === 0 && privacyPolicyName ? (['privacy'] as const) : []),
  ]
}

/** Checks whether the user has to accept an agreement, each time the home tab is shown. */
export function useAgreements() {
  const store = useAppStore()
  /** The reminder is open while this is set. */
  const reminder = shallowRef<{ agreements: Agreement[]; trackers: Record<Agreement, TrackFactory> }>()

  /** The latest request. It starts before the stored site is loaded again. */
  let asked: { lbsId?: string; answer?: Promise<AgreementCheck | undefined> } = {}

  function ask(): void {
    const { brandId, lbsId, isLogin } = store
    asked = { lbsId }
    if (isLogin && brandId) {
      asked.answer = brandAndAgreementCheck({ brandId, lbsId }).catch(() => undefined)
    }
  }

  /** Opens the reminder if needed. Runs once the site is loaded, because the agreements' names come with it. */
  async function remind(): Promise<void> {
    if (asked.lbsId !== store.lbsId) ask()
    const brand = store.brandDefault
    const { agreementTrackObject, privacyTrackObject } = trackObj(HOME_SCENE, brand)
    const request = asked
    const answer = store.isLogin ? await request.answer : askOnDevice()
    if (store.brandDefault !== brand) return remind()
    if (!answer || request !== asked) return
    const agreements = pendingAgreements(answer, brand)
    const trackers = { protocol: agreementTrackObject, privacy: privacyTrackObject }
    reminder.value = agreements.length > 0 || !store.isLogin ? { agreements, trackers } : undefined
  }

  /** The user has answered, which the response to a running request may not include. */
  function close(): void {
    asked = { lbsId: store.lbsId }
    reminder.value = undefined
  }

  /** Apple requires guests to agree, too, once on each phone. */
  function askOnDevice(): AgreementCheck | undefined {
    const isAsked = store.lbsId && getSystemInfo().platform === 'ios' && !hasAgreedOnDevice()
    return isAsked ? { membershipAgreementReminder: 0, privacyPolicyReminder: 0 } : undefined
  }

  return { reminder, ask, remind, close }
}
