import { useQuery } from '@tanstack/react-query'
import { Banknote } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { autoPrintCashierReceipt } from '@/alerts'
import { showSendResultToast } from '@/common/orders/sendResult'
import { printKitchenTicketForSend } from '@/common/restoCart/kitchenTicket'
import type { MenuItemProductIds } from '@/common/restoCart/restoCart'
import { activeBankAccountsQuery, activeCashRegistersQuery, MONEY_HOLDER_QUERIES } from '@/services/api/moneyHolders'
import { PACKAGE_QUERIES } from '@/services/api/packages'
import { CASHIER_ORDERS_KEY, KITCHEN_ORDERS_KEY, ORDER_TABLES_KEY, posApi, TABLE_ORDERS_KEY } from '@/services/api/pos'
import { POS_PRODUCTS_KEY } from '@/services/api/posCatalogue'
import { productGroupsQuery } from '@/services/api/productGroups'
import type { PosLayoutSettings } from '@/services/api/restoPosSettings'
import { activeWarehousesQuery, STOCK_QUERIES } from '@/services/api/stock'
import { PaymentMethod } from '@/services/enums/customers'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { PaymentArea } from './PaymentArea'
import { lacksCustomer, PACKAGE_NEEDS_CUSTOMER } from './SaleCustomer'
import { type PaymentChoice, toKitchenItems, toOrderRequest, toReceiptJob, toSaleRequest } from './saleRequests'
import type { SaleTab } from './saleTabs'

interface SaleActionsProps {
  isRestaurant: boolean
  tab: SaleTab
  layout: PosLayoutSettings
  menuItemProductIds: MenuItemProductIds
  printsReceipt: boolean
  /** The cart has left the counter, and with it what the next customer doesn't need. */
  onSent: (sent: SaleTab, forgotten: Partial<SaleTab>) => void
}

interface Sending<Request> {
  sent: SaleTab
  request: Request
}

/** Whatever shows what was sold, what is left of it, or where its money went. */
const SALE_QUERIES = [
  POS_PRODUCTS_KEY,
  ['pos-sales'],
  ['today-receipts'],
  ['receipts'],
  ['customer'],
  ['customerAccount'],
  ...STOCK_QUERIES,
  ...MONEY_HOLDER_QUERIES,
  ...PACKAGE_QUERIES,
]
const ORDER_QUERIES = [POS_PRODUCTS_KEY, KITCHEN_ORDERS_KEY, CASHIER_ORDERS_KEY, TABLE_ORDERS_KEY, ORDER_TABLES_KEY]

/** After a change of the branch, what was chosen before isn't offered any more: it counts as no choice. */
const offered = (rows: readonly { id: string }[] = [], chosenId: string) =>
  rows.some(({ id }) => id === chosenId) ? chosenId : ''

/** The three ways in which a cart leaves the counter: paid, to the kitchen, or to the cash desk. */
export function SaleActions(props: SaleActionsProps) {
  const { isRestaurant, layout, menuItemProductIds, printsReceipt, onSent } = props
  const { data: warehouses } = useQuery(activeWarehousesQuery())
  const { data: registers = [] } = useQuery(activeCashRegistersQuery())
  const { data: accounts = [] } = useQuery(activeBankAccountsQuery())
  const { data: productGroups = [] } = useQuery({ ...productGroupsQuery(), enabled: isRestaurant })
  const businessName = useAuthStore(session => session.tenant?.name)
  const [choice, choose] = useState<PaymentChoice>({
    method: PaymentMethod.Cash,
    cashRegisterId: '',
    bankAccountId: '',
  })
  const payment = {
    method: choice.method,
    cashRegisterId: offered(registers, choice.cashRegisterId),
    bankAccountId: offered(accounts, choice.bankAccountId),
  }
  const tab = { ...props.tab, warehouseId: offered(warehouses, props.tab.warehouseId) }

  const quickSale = useWrite({
    send: ({ request }: Sending<ReturnType<typeof toSaleRequest>>, { idempotencyKey }) =>
      posApi.completeSale(request, idempotencyKey),
    refreshes: SALE_QUERIES,
    failed: 'Satış tamamlanamadı',
    onDone({ data }, { sent, request }) {
      toast.success(`Satış tamamlandı! ${data.documentNo} - ${formatMoney(data.totalAmount, { place: 'before' })}`)
      if (printsReceipt) autoPrintCashierReceipt(toReceiptJob(sent, data, request.paymentMethod), businessName)
      onSent(sent, { customerId: '' })
    },
  })
  const kitchenSend = useWrite({
    send: ({ request }: Sending<ReturnType<typeof toOrderRequest>>, { idempotencyKey }) =>
      posApi.sendToKitchen(request, idempotencyKey),
    refreshes: ORDER_QUERIES,
    failed: 'Mutfağa gönderilemedi',
    onDone({ data }, { sent }) {
      showSendResultToast(data, 'Sipariş mutfağa gönderildi!')
      const { documentNo } = data
      printKitchenTicketForSend({ documentNo, tableNo: sent.tableNo, items: toKitchenItems(sent.cart), productGroups })
      onSent(sent, { customerId: '', tableNo: '' })
    },
  })
  const cashierSend = useWrite({
    send: ({ request }: Sending<ReturnType<typeof toOrderRequest>>, { idempotencyKey }) =>
      posApi.sendToCashier(request, idempotencyKey),
    refreshes: ORDER_QUERIES,
    failed: 'Kasaya gönderilemedi',
    onDone({ data }, { sent }) {
      showSendResultToast(data, 'Sipariş kasaya gönderildi!')
      onSent(sent, { customerId: '', tableNo: '' })
    },
  })

  const isEmpty = tab.cart.length === 0
  const dimmed = lacksCustomer(tab) ? 'opacity-60' : ''
  const withCustomer = (send: () => void) => () => (lacksCustomer(tab) ? toast.error(PACKAGE_NEEDS_CUSTOMER) : send())
  return (
    <>
      {layout.showPaymentMethod && (
        <PaymentArea value={payment} onChange={choose} registers={registers} accounts={accounts} />
      )}
      <div className="flex flex-wrap gap-2">
        {isRestaurant && layout.showSendToKitchen && (
          <Button
            look="secondary"
            className="min-h-12 flex-1"
            disabled={isEmpty}
            busy={kitchenSend.isPending && 'Gönderiliyor...'}
            onClick={() => kitchenSend.run({ sent: tab, request: toOrderRequest(tab, menuItemProductIds) })}
          >
            Mutfağa Gönder
          </Button>
        )}
        {layout.showSendToCashier && (
          <Button
            look="secondary"
            className={`min-h-12 flex-1 ${dimmed}`}
            disabled={isEmpty}
            busy={cashierSend.isPending && 'Gönderiliyor...'}
            onClick={withCustomer(() =>
              cashierSend.run({ sent: tab, request: toOrderRequest(tab, menuItemProductIds) }),
            )}
          >
            Kasaya Gönder
          </Button>
        )}
        {layout.showQuickSale && (
          <Button
            icon={Banknote}
            className={`min-h-12 flex-1 ${dimmed}`}
            disabled={isEmpty}
            busy={quickSale.isPending && 'İşleniyor...'}
            onClick={withCustomer(() =>
              quickSale.run({ sent: tab, request: toSaleRequest(tab, payment, menuItemProductIds) }),
            )}
          >
            Hızlı Satış
          </Button>
        )}
      </div>
    </>
  )
}
