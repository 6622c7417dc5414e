import { getInvitationCodeInfoAPI, switchVisitorCode, type InvitationCodeInfo } from '@/apis/accessControl'
import { getBuildingById } from '@/apis/hiveView'
import { activateLinkedSite, stayOfVisit } from '@/app/site'
import { soon } from '@/app/soon'

/** Why nobody can apply, by the name of the text that says so. */
type Closure = 'callCodeSwitchCloseTip' | 'codeExpireTip' | 'unavailable'

/** The company behind a code, if it takes visitors now. The app then goes along to its site. */
export async function openInvitationCode(code: string): Promise<InvitationCodeInfo | Closure> {
  if (!code) return 'unavailable'
  const company = await getInvitationCodeInfoAPI(code)
  const availability = switchVisitorCode({ tenantId: company.tenantId })
  // It says nothing of a code that opens nothing any more.
  availability.catch(() => undefined)
  if (!company.callCodeSwitch) return 'callCodeSwitchCloseTip'
  if (company.expired) return 'codeExpireTip'
  if (!(await availability)?.available) return 'unavailable'
  if (company.floors[0]) {
    // Without an answer the form only keeps its colours.
    let lbsId: string | undefined
    await soon(
      getBuildingById({ id: company.floors[0].buildingId }),
      (entry) => (lbsId = entry.building.lbsId),
    )
    await activateLinkedSite(lbsId, stayOfVisit(lbsId))
  }
  return company
}
