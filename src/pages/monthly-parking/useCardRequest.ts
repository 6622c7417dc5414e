import { getLbsDetail } from '@/apis/hiveView'
import { createParkingOrder, type MonthParkingOrderRequest } from '@/apis/monthlyParking'
import { useAction } from '@/app/page/useAction'
import { useNavigation } from '@/app/routing/navigation'
import { t } from '@/lang'
import { useAppStore } from '@/store/app'

/** The `lbsId` is that of the identity for which the user applies. */
type CardRequest = Omit<MonthParkingOrderRequest, 'lbsName'>

/**
 * Sends an application for a card, and opens the result. The card belongs to the current site if that is in its project
 * and of its kind, otherwise to the site of the identity.
 */
export function useCardRequest(
  write: () => Promise<CardRequest>,
  send: typeof createParkingOrder = createParkingOrder,
) {
  const { redirectTo } = useNavigation()
  let lbsId: string | undefined
  return useAction(
    async () => {
      const current = useAppStore().lbsDefault
      const request = await write()
      const isHere = request.projectId === current.projectId && request.applyType === current.format
      const site = isHere ? current : (await getLbsDetail({ id: request.lbsId }))[0]?.lbs
      lbsId = site?.id ?? request.lbsId
      return send({ ...request, lbsId, lbsName: site?.name ?? '' })
    },
    {
      done: ({ orderNo }) => redirectTo('monthly-parking/application-result', { orderNo }),
      makes: {
        told: () => t('pages.packageParking.applicationResult.success'),
        // The list only has the orders of one site.
        get listedOn() {
          return ['monthly-parking/order-list', { lbsId }] as const
        },
      },
      endsForm: true,
    },
  )
}
