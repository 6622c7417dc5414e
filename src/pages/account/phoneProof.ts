import { isUndecided, takeFailureText } from '@/apis/config/failures'
import { updateUserInvalid, updateUserPhone } from '@/apis/profile'
import { askNobodyToSignIn, getUserInfo } from '@/app/session'
import { t } from '@/lang'

/*
 * What a user proves himself for by a code that was sent to his phone.
 */

/** Without an answer, too, the number may be the new one. */
export async function changeNumber(change: Parameters<typeof updateUserPhone>[0]): Promise<void> {
  try {
    await updateUserPhone(change)
  } finally {
    void getUserInfo()
  }
}

/** Closes the account. When nobody has answered, the next try finds out whether that is done. */
export function useAccountClosing() {
  let mayBeClosed = false
  return async function close(confirmation: Parameters<typeof updateUserInvalid>[0]): Promise<void> {
    try {
      await updateUserInvalid(confirmation, mayBeClosed)
    } catch (failure) {
      if (!isUndecided(failure)) throw failure
      mayBeClosed = true
      // Whoever looks for the SMS meanwhile would find a sign-in page here, and register anew.
      askNobodyToSignIn()
      takeFailureText(failure)
      // As the failure that it is, it would have all pages ask anew, and they would lead to the sign-in page.
      throw new Error(t('apis.request.mayHaveWorkedUnlisted'))
    }
  }
}
