import type { EChartsCoreOption } from 'echarts/core'

/** Returns a ring that is full for the heaviest kind of waste. Without any waste, all rings are empty. */
export function ringOf(weight: number, heaviest: number, color: string): EChartsCoreOption {
  return {
    backgroundColor: 'transparent',
    title: [
      { text: `${weight}kg`, left: 'center', top: 'center', textStyle: { fontSize: 12, color: '#333' } },
    ],
    polar: { radius: ['100%', '50%'], center: ['50%', '50%'] },
    angleAxis: { max: 100, show: false },
    radiusAxis: {
      type: 'category',
      axisLabel: { show: false },
      axisLine: { show: false },
      axisTick: { show: false },
    },
    series: [
      {
        type: 'bar',
        coordinateSystem: 'polar',
        roundCap: true,
        barWidth: 5,
        showBackground: true,
        backgroundStyle: { color: '#ebeef5' },
        data: [heaviest > 0 ? (weight / heaviest) * 100 : 0],
        color,
      },
    ],
  }
}
