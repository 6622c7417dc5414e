import { isUndecided, takeFailureText } from '@/apis/config/failures'
import { updateUserInvalid, updateUserPhone } from '@/apis/profile'
import { getUserInfo, stopAskingToSignIn } from '@/app/session/session'
import { t } from '@/lang'

/*
 * The changes that a user has to confirm with a code sent to their phone.
 */

/** If there is no response, the number may have been changed, so the user is loaded again. */
export async function changeNumber(change: Parameters<typeof updateUserPhone>[0]): Promise<void> {
  try {
    await updateUserPhone(change)
  } finally {
    void getUserInfo()
  }
}

/** Closes the account. If there is no response, the next attempt finds out whether it is closed. */
export function useAccountClosing() {
  let mayBeClosed = false
  return async function close(confirmation: Parameters<typeof updateUserInvalid>[0]): Promise<void> {
    try {
      await updateUserInvalid(confirmation, mayBeClosed)
    } catch (failure) {
      if (!isUndecided(failure)) throw failure
      mayBeClosed = true
      // The account may already be closed. The open pages must not lead to the sign-in page, where the user would
      // register again.
      stopAskingToSignIn()
      takeFailureText(failure)
      // The original failure would make all pages load again, and their requests would open the sign-in page.
      throw new Error(t('apis.request.mayHaveWorkedUnlisted'))
    }
  }
}
