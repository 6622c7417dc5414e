import { getCurrentLang, t } from '@/lang'
import type { Brand } from '@/store/records'

export type Agreement = 'protocol' | 'privacy'

/**
 * How the brand's agreement is called in a sentence; empty where the brand has none. Brands name theirs only in Chinese,
 * so in English its kind is the name.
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
