import toast from 'react-hot-toast'
import { createStore } from 'zustand'
import type { PaymentChoice } from '@/features/payments/usePaymentChoice'
import type { OrderLineIngredient } from '@/features/restaurant/ingredients'
import { notifyNewPrices } from '@/features/restaurant/newPrices'
import { withoutSentLines } from '@/features/restaurant/restoCart'
import { PaymentMethod } from '@/services/enums/payments'
import { keptForSession } from '@/services/keptForSession'
import { isUnderWay, type TryStore } from '@/ui/tries'
import {
  addLine,
  addToCart,
  type CartChange,
  type PosCart,
  type PosProductEntry,
  type PricesByKey,
  withNewPrices,
  withoutSold,
} from './cart'
import { changeTab, closeTab, createSaleTab, type SaleTab, type SaleTabs } from './saleTabs'

interface OpenSales {
  tabs: SaleTabs
  activeId: string
  /** Stored with the carts: a cart that is restored after a restart must not be paid by another method. */
  payment: PaymentChoice
}

/** Without a register or an account the server takes the default one. */
const CASH: PaymentChoice = { method: PaymentMethod.Cash, cashRegisterId: '', bankAccountId: '' }

export const activeTabOf = ({ tabs, activeId }: OpenSales) => tabs.find(({ id }) => id === activeId) ?? tabs[0]

/** Empty, unless the cashier has chosen another one since the tab was sent. */
const customerSince = (sent: SaleTab, { customerId }: SaleTab) => (customerId === sent.customerId ? '' : customerId)
const tableSince = (sent: SaleTab, { tableNo }: SaleTab) => (tableNo === sent.tableNo ? '' : tableNo)

function createSaleDesk() {
  const first = createSaleTab()
  const store = createStore<OpenSales>(() => ({ tabs: [first], activeId: first.id, payment: CASH }))
  const { getState, setState } = store
  const activeTab = () => activeTabOf(getState())
  /** The carts that were sent last, by tab id. */
  const sentCarts = new Map<string, PosCart>()
  const change = (id: string, toFields: (tab: SaleTab) => Partial<SaleTab>) =>
    setState(({ tabs }) => ({ tabs: changeTab(tabs, id, toFields) }))
  const changeActive = (fields: Partial<SaleTab>) => change(activeTab().id, () => fields)
  const changeCart = (toChange: (cart: PosCart) => CartChange) => {
    const { cart, refusal } = toChange(activeTab().cart)
    if (refusal) toast.error(refusal)
    changeActive({ cart })
  }

  /** The store of a tab's cart. Writes that send the cart pass it to `useWrite` as `about`. */
  const tryStore = (id: string): TryStore => ({
    getState: () => getState().tabs.find(tab => tab.id === id) ?? {},
    setState: tried => change(id, () => tried),
  })

  /** Gives the open carts the current prices. */
  const followPrices = (prices: PricesByKey) => {
    const { tabs } = getState()
    for (const { id, cart } of tabs) {
      const next = withNewPrices(cart, prices)
      const changed = next.filter(line => !cart.includes(line))
      if (changed.length === 0) continue
      change(id, () => ({ cart: next }))
      notifyNewPrices(
        changed.map(({ product, unitPrice, vatRate }) => ({ name: product.name, unitPrice: unitPrice ?? 0, vatRate })),
      )
    }
  }

  return {
    store,
    followPrices,
    changeActive,
    changeCart,
    add(product: PosProductEntry) {
      followPrices(new Map([[product.cartKey, product.salePrice]]))
      const { id } = activeTab()
      const beingSent = isUnderWay(tryStore(id)) ? sentCarts.get(id) : undefined
      changeCart(cart => addToCart(cart, product, beingSent))
    },
    addComposed: (product: PosProductEntry, ingredients: OrderLineIngredient[]) =>
      changeCart(cart => ({ cart: addLine(cart, product, ingredients) })),
    open() {
      const tab = createSaleTab(getState().tabs)
      setState(({ tabs }) => ({ tabs: [...tabs, tab], activeId: tab.id }))
    },
    /** All tabs share the choice, but a cart that was sent has its own: with another one, its retry would be a second sale. */
    choosePayment(payment: PaymentChoice) {
      if (activeTab().payment) changeActive({ payment })
      setState({ payment })
    },
    select: (activeId: string) => setState({ activeId }),
    /** When the active tab is closed, the last one becomes active. */
    close(id: string) {
      const tabs = closeTab(getState().tabs, id)
      const next = activeTab().id === id ? tabs.at(-1) : activeTab()
      setState({ tabs, activeId: next?.id })
    },
    tryStore,
    /** Must be called when the tab's cart is sent: what is added from then on is the next customer's. */
    noteSending({ id, cart }: SaleTab, payment: PaymentChoice) {
      sentCarts.set(id, cart)
      change(id, () => ({ payment }))
    },
    /** The next customer gets what was added or chosen while the sale was under way. */
    removeSold: (sent: SaleTab) =>
      change(sent.id, tab => ({ cart: withoutSold(tab.cart, sent.cart), customerId: customerSince(sent, tab) })),
    /** Dishes that were added while the order was under way go to the same table. */
    removeOrdered: (sent: SaleTab) =>
      change(sent.id, tab => {
        const cart = withoutSentLines(tab.cart, sent.cart)
        if (cart.length > 0) return { cart }
        return { cart, customerId: customerSince(sent, tab), tableNo: tableSince(sent, tab) }
      }),
  }
}

export type SaleDesk = ReturnType<typeof createSaleDesk>

/** The sales that are open side by side. They are kept while the cashier visits another page. */
export const saleDesk = keptForSession(
  createSaleDesk,
  ({ store }, kind) =>
    store.getState().tabs.some(({ cart }) => cart.length > 0) && {
      ...(kind === 'restaurant'
        ? { title: 'Sıcak Satış', page: '/resto-pos' }
        : { title: 'Anlık Satış', page: '/pos' }),
      isOfBranch: true,
    },
  { as: 'open-sales', storeOf: ({ store }) => store },
)
