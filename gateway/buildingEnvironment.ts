import { Hono } from 'hono'
import type { EnvironmentReadings, Weather } from '../src/apis/buildingEnvironment'
import { ok, say } from './reply'

export const buildingEnvironment = new Hono()
  .get('/v1/envinfo/quality', (context) =>
    ok<EnvironmentReadings>(context, {
      temperature: { insideValue: 23.5, outsideValue: 27 },
      pm25: { insideValue: 12, outsideValue: 41 },
      co2: { insideValue: 620, outsideValue: 415 },
      humidity: { insideValue: 48, outsideValue: 66 },
    }),
  )
  .get('/v1/weather', (context) =>
    ok<Weather>(context, {
      temperature: '27',
      weather: say(context, { zh: '多云', en: 'Cloudy' }),
      pm25: 41,
      weatherPic: '/weather/01.png',
    }),
  )
