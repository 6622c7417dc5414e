import { createParkingOrder, type MonthParkingOrderRequest } from '@/apis/monthlyParking'
import { useNavigation } from '@/app/navigation'
import { useAction } from '@/app/useAction'
import { t } from '@/lang'
import { useAppStore } from '@/store/app'

type CardRequest = Omit<MonthParkingOrderRequest, 'lbsId' | 'lbsName'>

/** Sends an application for a card at the current site, and opens the result. */
export function useCardRequest(
  write: () => Promise<CardRequest>,
  send: typeof createParkingOrder = createParkingOrder,
) {
  const { redirectTo } = useNavigation()
  return useAction(
    async () => {
      const { id: lbsId, name: lbsName } = useAppStore().lbsDefault
      return send({ ...(await write()), lbsId, lbsName })
    },
    {
      done: ({ orderNo }) => redirectTo('monthly-parking/application-result', { orderNo }),
      makes: {
        told: () => t('pages.packageParking.applicationResult.success'),
        listedOn: 'monthly-parking/order-list',
      },
      endsForm: true,
    },
  )
}
