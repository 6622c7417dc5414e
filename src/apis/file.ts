import type { TempCredential } from '@/lib/uploadPolicy'
import { get } from './config/request'

export function getPublicTempCredential() {
  return get.record<TempCredential>('/file/v1/c/file/oss/public-temp-credential')
}
