import { Hono } from 'hono'
import type { EnvironmentReadings, Weather } from '../../src/apis/buildingEnvironment'
import { ok, say } from '../reply'

const outside = { temperature: 27, pm25: 41, co2: 415, humidity: 66 }

type Inside = Record<keyof typeof outside, number>

/** The values of the sensors on each floor. A broken sensor has no value. */
const inside: Partial<Record<string, Inside>> = {
  'b-101-12F': { temperature: 23.5, pm25: 12, co2: 620, humidity: 48 },
  'b-101-18F': { temperature: 22, pm25: 28, co2: 480, humidity: 52 },
  '10013-3F': { temperature: 25.5, pm25: 168, co2: 1420, humidity: 71 },
  '10013-5F': { temperature: 24.5, pm25: 82, co2: 1180, humidity: 39 },
  '10013-6F': { temperature: 24, pm25: 0, co2: 0, humidity: 44 },
}
const IN_GENERAL = { temperature: 23, pm25: 18, co2: 550, humidity: 50 }

export const buildingEnvironment = new Hono()
  .get('/v1/envinfo/quality', (context) => {
    const readings = inside[context.req.query('floorId') ?? ''] ?? IN_GENERAL
    const reading = (kind: keyof Inside) => ({ insideValue: readings[kind], outsideValue: outside[kind] })
    return ok<EnvironmentReadings>(context, {
      temperature: reading('temperature'),
      pm25: reading('pm25'),
      co2: reading('co2'),
      humidity: reading('humidity'),
    })
  })
  .get('/v1/weather', (context) =>
    ok<Weather>(context, {
      temperature: String(outside.temperature),
      weather: say(context, { zh: '多云', en: 'Cloudy' }),
      pm25: outside.pm25,
      weatherPic: '/weather/01.png',
    }),
  )
