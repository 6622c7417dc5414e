import { expect, test } from 'vitest'
import { signedPolicy } from './uploadPolicy'

test('the policy and its signature are what the object store expects', () => {
  const credential = {
    expiredTime: 1_700_000_000,
    secretId: 'id',
    secretKey: 'secret',
    sessionToken: 'token',
  }
  expect(signedPolicy(credential)).toEqual({
    Policy:
      'eyJleHBpcmF0aW9uIjoiMjAyMy0xMS0xNFQyMjoxMzoyMC4wMDBaIiwiY29uZGl0aW9ucyI6W1siY29udGVudC1sZW5ndGgtcmFuZ2UiLDAsMTA0ODU3NjAwXV19',
    OSSAccessKeyId: 'id',
    Success_Action_Status: '200',
    Signature: 'jT8/KKVOJ2Fi0e+j3jbgFuGVJcc=',
    'x-oss-security-token': 'token',
  })
})
