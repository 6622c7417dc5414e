import { getSpacePrivacyPolicies } from '@/apis/cms'
import { takeFailureText } from '@/apis/config/failures'
import { useLoad, type Load } from '@/app/page/useLoad'
import { PARKING_POLICY_LBS_IDS } from '@/environment/settings'
import { getCurrentLang } from '@/lang'
import { useAppStore } from '@/store/app'

/** The ids of each text: in Chinese, in Chinese at sites with their own policies, and in English. */
const IDS = {
  introduction: ['8', '17', '9'],
  application: ['10', '16', '11'],
  change: ['12', '18', '11'],
  renewal: ['12', '12', '13'],
} as const

export type Policy = keyof typeof IDS

export function policyId(about: Policy): string {
  const [chinese, own, english] = IDS[about]
  if (getCurrentLang() !== 'zh') return english
  return PARKING_POLICY_LBS_IDS.includes(useAppStore().lbsId) ? own : chinese
}

/** Returns HTML. */
export async function getPolicy(about: Policy): Promise<string> {
  const [policy] = await getSpacePrivacyPolicies(policyId(about))
  return policy?.content ?? ''
}

/** The property's policy for applications. Users can apply even if it can't be loaded. */
export function usePolicy(about: Policy): Load<string> {
  const policy = useLoad(
    () =>
      getPolicy(about).catch((failure: unknown) => {
        takeFailureText(failure)
        return ''
      }),
    () => policyId(about),
  )
  void policy.load()
  return policy
}
