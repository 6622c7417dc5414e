import { monitoring } from '@/environment/monitoring'
import { getCurrentLang } from '@/lang'
import { useAppStore } from '@/store/app'
import { isGateway, type Call } from './call'

export function configReqHeader({ url, config }: Call, token: string): Record<string, string> {
  const { appId, lbsId, brandId } = useAppStore()
  const header: Record<string, string> = {
    'Accept-Language': getCurrentLang(),
    appId,
    // The ids may come from a link. Characters outside ASCII in a header would make every request fail.
    lbsId: encodeURIComponent(lbsId),
    brandId: encodeURIComponent(brandId),
  }
  if (config.requireLogin && !config.isAuthRequest && isGateway(url)) header.Authorization = `Bearer ${token}`
  if (config.isAuthRequest || config.isFormData || config.isLogout) {
    header['Content-Type'] = 'application/x-www-form-urlencoded'
  }
  if (monitoring.getConfig().disableHook === false) {
    Object.assign(header, monitoring.getTraceId(), monitoring.getPageviewId(), {
      'EagleEye-beginTime': String(Date.now()),
    })
  }
  return { ...header, ...config.header }
}
