import { Hono } from 'hono'
import type { ParkingSpace } from '../../src/apis/parkingSlot'
import { ok, refuse, refuseUnknown } from '../reply'
import { signedIn } from '../session'
import { personOf } from '../world/people'
import { placeOf } from '../world/place'
import { newId, now } from '../world/stamps'

export const parkingSlot = new Hono()
  .get('/v1/parking/slot', signedIn, (context) =>
    ok<ParkingSpace[]>(context, personOf(context.var.user).parkingSpaces),
  )
  .post('/v1/parking/slot', signedIn, async (context) => {
    const { user } = context.var
    const { parkingSpaces } = personOf(user)
    const space = await context.req.json<Omit<ParkingSpace, 'id' | 'userId' | 'createTime'>>()
    const place = placeOf(space.parkingId)
    if (place?.buildingId !== space.buildingId || place.projectId !== space.projectId) {
      return refuseUnknown(context)
    }
    if (parkingSpaces.some(({ parkingId }) => parkingId === space.parkingId)) {
      return refuse(context, '106002', { zh: '该车位已绑定', en: 'This parking space is already linked' })
    }
    parkingSpaces.push({ ...space, id: newId(), userId: user.id, createTime: now() })
    return ok(context, true)
  })
  .delete('/v1/parking/slot/:id', signedIn, (context) => {
    const person = personOf(context.var.user)
    person.parkingSpaces = person.parkingSpaces.filter(({ id }) => id !== context.req.param('id'))
    return ok(context, null)
  })
