import { useQuery } from '@tanstack/react-query'
import { Banknote } from 'lucide-react'
import toast from 'react-hot-toast'
import { useStore } from 'zustand'
import { toTill } from '@/features/payments/usePaymentChoice'
import { activeBankAccountsQuery, activeCashRegistersQuery } from '@/services/api/moneyHolders'
import type { PosLayoutSettings } from '@/services/api/restoPosSettings'
import { activeWarehousesQuery } from '@/services/api/warehouses'
import { Button } from '@/ui/Button'
import { isSame } from '@/utils/mergeEdits'
import { cartRefusal } from './cart'
import { PaymentArea } from './PaymentArea'
import { toOrderRequest, toSaleRequest } from './saleRequests'
import { lacksCustomer, PACKAGE_NEEDS_CUSTOMER, type SaleTab } from './saleTabs'
import { useHasCashDesk } from './useHasCashDesk'
import { type SaleSendsOptions, useSaleSends } from './useSaleSends'

interface SaleActionsProps extends SaleSendsOptions {
  tab: SaleTab
  layout: PosLayoutSettings
  onSend: () => void
}

/**
 * Empty if the chosen record isn't offered any more, for example after a change of the branch. While the list is being
 * loaded, the choice counts.
 */
const offered = (rows: readonly { id: string }[] | undefined, chosenId: string) =>
  !rows || rows.some(({ id }) => id === chosenId) ? chosenId : ''

const CHOICE_GONE =
  'Seçtiğiniz depo, kasa veya banka hesabı artık yok. Varsayılanı kullanmak için tekrar basın ya da yenisini seçin.'

export function SaleActions({ layout, onSend, ...props }: SaleActionsProps) {
  const { desk } = props
  const { data: warehouses } = useQuery(activeWarehousesQuery())
  const { data: registers } = useQuery(activeCashRegistersQuery())
  const { data: accounts } = useQuery(activeBankAccountsQuery())
  const shared = useStore(desk.store, ({ payment }) => payment)
  // The tab's tries and payment aren't sent with it: they would make equal orders differ.
  const { tries: _, payment: own, ...shown } = props.tab
  const choice = own ?? shared
  const payment = {
    method: choice.method,
    cashRegisterId: offered(registers, choice.cashRegisterId),
    bankAccountId: offered(accounts, choice.bankAccountId),
  }
  const tab = { ...shown, warehouseId: offered(warehouses, shown.warehouseId) }
  const isWarehouseGone = tab.warehouseId !== shown.warehouseId
  const isTillGone = !isSame(toTill(payment), toTill(choice))
  const order = () => ({ sent: tab, request: toOrderRequest(tab) })
  const sale = () => ({ sent: tab, request: toSaleRequest(tab, payment) })
  const { completeSale, sendToKitchen, sendToCashier } = useSaleSends(props)
  const hasCashDesk = useHasCashDesk()

  // The cart goes out in one way. A press on another one's button would do nothing.
  const isOff = tab.cart.length === 0 || [completeSale, sendToKitchen, sendToCashier].some(way => way.isPending)
  const incomplete = cartRefusal(tab.cart)
  const unfinished = incomplete ?? (lacksCustomer(tab) ? PACKAGE_NEEDS_CUSTOMER : undefined)
  const unless = (refusal: string | undefined, send: () => void, isGone = isWarehouseGone) => ({
    className: `min-h-12 flex-1 ${refusal ? 'opacity-60' : ''}`,
    onClick() {
      if (refusal) return toast.error(refusal)
      if (isGone) {
        desk.changeActive({ warehouseId: tab.warehouseId, payment: own && payment })
        if (!own) desk.choosePayment(payment)
        return toast.error(CHOICE_GONE)
      }
      desk.noteSending(tab, payment)
      send()
      onSend()
    },
  })
  return (
    <>
      {layout.showPaymentMethod && (
        <PaymentArea value={payment} onChange={desk.choosePayment} registers={registers} accounts={accounts} />
      )}
      <div className="flex flex-wrap gap-2">
        {props.isRestaurant && layout.showSendToKitchen && (
          <Button
            look="secondary"
            disabled={isOff}
            busy={sendToKitchen.isPending && 'Gönderiliyor...'}
            {...unless(incomplete, () => sendToKitchen.run(order()))}
          >
            Mutfağa Gönder
          </Button>
        )}
        {layout.showSendToCashier && hasCashDesk && (
          <Button
            look="secondary"
            disabled={isOff}
            busy={sendToCashier.isPending && 'Gönderiliyor...'}
            {...unless(unfinished, () => sendToCashier.run(order()))}
          >
            Kasaya Gönder
          </Button>
        )}
        {layout.showQuickSale && (
          <Button
            icon={Banknote}
            disabled={isOff}
            busy={completeSale.isPending && 'İşleniyor...'}
            {...unless(unfinished, () => completeSale.run(sale()), isWarehouseGone || isTillGone)}
          >
            Hızlı Satış
          </Button>
        )}
      </div>
    </>
  )
}
