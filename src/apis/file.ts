import type { TempCredential } from '@/lib/uploadPolicy'
import { get, type ResponseEnvelope } from './config/request'

export function getPublicTempCredential() {
  return get<ResponseEnvelope<TempCredential>>('/file/v1/c/file/oss/public-temp-credential')
}
