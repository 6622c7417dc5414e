import { BarChart, GaugeChart } from 'echarts/charts'
import { PolarComponent, TitleComponent } from 'echarts/components'
import { init, use } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'

use([GaugeChart, BarChart, PolarComponent, TitleComponent, SVGRenderer])

export { init }
