/*
 * Defines the tabs of the shop dashboard with the modules that open them, and leaves it to
 * DashboardTabs to choose among them. The chosen key then picks the component to draw.
 */
import { DashboardTabs } from '../DashboardTabs'
import type { ModeDashboardProps } from '../modeDashboards'
import { CashTab } from './CashTab'
import { OrdersTab } from './OrdersTab'
import { SalesTab } from './SalesTab'
import { StockTab } from './StockTab'

/**
 * `as const` keeps the keys as literal types, which lets them index CONTENTS below.
 */
export const RETAIL_TABS = [
  { key: 'sales', label: 'Satış & Kâr', modules: ['reports'] },
  { key: 'stock', label: 'Stok', modules: ['products', 'stock_movements'] },
  { key: 'orders', label: 'Siparişler', modules: ['orders'] },
  {
    key: 'cash',
    label: 'Nakit',
    modules: ['financial_dashboard', 'transactions', 'cash_registers', 'bank_accounts'],
  },
] as const

/**
 * Needs an entry for each key in RETAIL_TABS. SalesTab and OrdersTab take no props and ignore the
 * modules they are given.
 */
const CONTENTS = { sales: SalesTab, stock: StockTab, orders: OrdersTab, cash: CashTab }

/** A shop's sales, stock, orders and money. */
export const RetailDashboard = ({ moduleKeys }: ModeDashboardProps) => (
  <DashboardTabs
    theme="retail"
    label="Perakende dashboard sekmeleri"
    tabs={RETAIL_TABS}
    moduleKeys={moduleKeys}
    noAccess="Perakende paneline veri sağlayan modüllerden hiçbirine erişiminiz yok. Modül ayarlarını kontrol edin."
  >
    {tab => {
      const Content = CONTENTS[tab]
      return <Content moduleKeys={moduleKeys} />
    }}
  </DashboardTabs>
)
