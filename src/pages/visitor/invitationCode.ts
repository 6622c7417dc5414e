import { getInvitationCodeInfoAPI, switchVisitorCode, type InvitationCodeInfo } from '@/apis/accessControl'
import { getBuildingById } from '@/apis/hiveView'
import { activateLinkedSite, stayOfVisit } from '@/app/site/currentSite'
import { soon } from '@/app/soon'
import type { Page } from '@/platform/pages'

/** Why nobody can apply: the key of the text for the user. */
type Closure = 'callCodeSwitchCloseTip' | 'codeExpireTip' | 'unavailable'

/** Returns the company of a code if it accepts visitors now. The page opens the company's site. */
export async function openInvitationCode(page: Page, code: string): Promise<InvitationCodeInfo | Closure> {
  if (!code) return 'unavailable'
  const company = await getInvitationCodeInfoAPI(code)
  const availability = switchVisitorCode({ tenantId: company.tenantId })
  // Not used if the code is invalid.
  availability.catch(() => undefined)
  if (!company.callCodeSwitch) return 'callCodeSwitchCloseTip'
  if (company.expired) return 'codeExpireTip'
  if (!(await availability)?.available) return 'unavailable'
  if (company.floors[0]) {
    // If this fails, only the colours of the form don't change.
    let lbsId: string | undefined
    await soon(
      getBuildingById({ id: company.floors[0].buildingId }),
      (entry) => (lbsId = entry.building.lbsId),
    )
    await activateLinkedSite(page, lbsId, stayOfVisit(lbsId))
  }
  return company
}
