import type { EChartsCoreOption } from 'echarts/core'

/** The value at which the gauge is full. */
const FULL = 500
const NO_READING = { color: '#ccc', value: 1 }

/** The colours of the arc, each with the value where it begins. */
const PROCESS_TO_COLOR_ARRAY: [from: number, color: string][] = [
  [0, '#79FF97'],
  [51, '#9878FA'],
  [101, '#D3C11A'],
  [151, '#ECBC60'],
  [201, '#FF7F37'],
  [251, '#E1591B'],
  [351, '#D03716'],
]

/** The gradient must follow the arc to its end, which depends on the value. */
function arcColor(value: number) {
  const colors = PROCESS_TO_COLOR_ARRAY.filter(([from]) => from <= value).map(([, color]) => color)
  const angle = ((Math.log(value) / Math.log(FULL)) * 284 * 285) / FULL - 15
  const [x, y] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)]
  return {
    type: 'linear',
    x,
    y,
    x2: -x,
    y2: -y,
    colorStops: colors.map((color, index) => ({
      offset: colors.length > 1 ? index / (colors.length - 1) : 1,
      color,
    })),
  }
}

const FAINT = 'rgba(255, 255, 255, 0.25)'
const CENTER = ['49.5%', '50%']

const bare = {
  type: 'gauge',
  center: CENTER,
  pointer: { show: false },
  detail: { show: false },
  title: { show: false },
  axisTick: { show: false },
  axisLabel: { show: false },
  splitLine: { show: false },
}

const line = (width: number, color = FAINT) => ({ lineStyle: { width, color: [[1, color]] } })

/** The gauge consists of seven dials on top of each other. The third one shows the value. */
export function gaugeOf(value: number | undefined): EChartsCoreOption {
  const reading = value ? { value, color: arcColor(value) } : NO_READING
  return {
    backgroundColor: 'transparent',
    series: [
      { ...bare, radius: '100%', startAngle: 215, endAngle: -35, splitNumber: 100, axisLine: line(1) },
      {
        ...bare,
        radius: '92%',
        center: ['50%', '50.5%'],
        startAngle: 210,
        endAngle: -30,
        min: 0,
        max: FULL,
        splitNumber: 5,
        axisLine: line(1, 'transparent'),
        // Puts the labels between the arc and the outer ring. Hidden split lines would take up space there, too.
        splitLine: { show: false, length: 0, distance: 0 },
        axisLabel: { show: true, color: '#fff', fontSize: 13, distance: -8 },
      },
      {
        ...bare,
        radius: '79.5%',
        startAngle: 218,
        endAngle: -38,
        min: 0,
        max: FULL,
        splitNumber: 12,
        axisLine: line(8, 'transparent'),
        progress: { show: true, width: 8, roundCap: true, itemStyle: { color: reading.color } },
        data: [{ value: reading.value }],
      },
      {
        ...bare,
        z: 1,
        radius: '80%',
        startAngle: 218,
        endAngle: -38,
        axisLine: { roundCap: true, ...line(10) },
      },
      {
        ...bare,
        z: 2,
        center: ['50%', '50%'],
        radius: '58%',
        startAngle: 230,
        endAngle: -50,
        axisLine: line(1),
      },
      { ...bare, z: 2, radius: '68%', startAngle: 223, endAngle: -43, axisLine: line(1) },
      {
        ...bare,
        z: 4,
        radius: '80%',
        startAngle: 223,
        endAngle: -43,
        min: 0,
        max: 100,
        splitNumber: 60,
        axisLine: { show: false },
        splitLine: { show: true, length: 8, distance: 0, lineStyle: { width: 1, color: FAINT } },
      },
    ],
  }
}
