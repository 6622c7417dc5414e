import { getCurrentLang, t } from '@/lang'
import type { Brand } from '@/store/records'

export type Agreement = 'protocol' | 'privacy'

/**
 * Returns the name of the brand's agreement for a sentence; empty if the brand has none. Brands only have Chinese names
 * for them, so in English a general name is used.
 */
export function agreementTitle(
  { protocolName, privacyPolicyName }: Pick<Brand, 'protocolName' | 'privacyPolicyName'>,
  agreement: Agreement,
): string {
  const name = agreement === 'protocol' ? protocolName : privacyPolicyName
  if (!name || getCurrentLang() === 'zh') return name && `《${name}》`
  return t(
    agreement === 'protocol'
      ? 'pages.tabbar.general.protocol.pageTitleProtocol'
      : 'pages.tabbar.general.protocol.pageTitlePrivacy',
  )
}
