/*
 * Shows one customer, picked by the id in the route, as a header, a row of figures and a set of
 * tabs. The page loads the record once and hands the loaded customer down, so the parts below need
 * not deal with a missing one. The open tab is state of the detail component and is changed both
 * by the tab bar and by a click on the points figure. Editing happens in a dialog that the header
 * opens and that gets only the customer's id.
 */
import { useQuery } from '@tanstack/react-query'
import { ArrowLeft, CalendarDays, Gift, IdCard, MapPin, Package, Pencil, ReceiptText } from 'lucide-react'
import { useState } from 'react'
import { useNavigate, useParams } from 'react-router'
import { formatPoints } from '@/features/loyalty/ruleTexts'
import { CustomerPackagesTab } from '@/features/packages/CustomerPackagesTab'
import { customerAddressesApi } from '@/services/api/addresses'
import { type Customer, customerCompany, customerName, customerQuery } from '@/services/api/customers'
import { Button, IconButton } from '@/ui/Button'
import { FigureCard } from '@/ui/FigureCard'
import { Initials } from '@/ui/Initials'
import { PageLoader } from '@/ui/loading'
import { useOfferedTabs } from '@/ui/pageAccess'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { ToneBadge } from '@/ui/ToneBadge'
import { AddressManager } from './AddressManager'
import { AppointmentsTab } from './AppointmentsTab'
import { AccountTab } from './account/AccountTab'
import { CustomerEditModal } from './CustomerEditModal'
import { customerKind, formatShortLira } from './customerTexts'
import { GeneralTab } from './GeneralTab'
import { LoyaltyPointsBadge } from './LoyaltyPointsBadge'
import { LoyaltyTab } from './loyalty/LoyaltyTab'

/**
 * Splits loading from showing: `CustomerDetail` mounts only when the query has a customer, so its
 * hooks can rely on the data.
 */
export default function CustomerDetailPage() {
  // The default keeps `id` a string for the query and the key, even when the route supplies none.
  const { id = '' } = useParams()
  const customer = useQuery(customerQuery(id))
  return (
    <QueryView query={customer} loading={<PageLoader />} errorText="Müşteri bulunamadı">
      {/* The key closes dialogs and opens the first tab when another customer is shown. */}
      {loaded => <CustomerDetail key={id} customer={loaded} />}
    </QueryView>
  )
}

/**
 * The one list from which both the tab bar and the panels are built. `as const` keeps each key a
 * literal type, from which `TabKey` is derived; without it every key would widen to string and the
 * switch in `TabContent` would lose its check.
 */
const TABS = [
  { key: 'genel', label: 'Genel Bilgi', icon: IdCard },
  { key: 'cari', label: 'Cari Hareketler', icon: ReceiptText },
  { key: 'sadakat', label: 'Sadakat', icon: Gift },
  { key: 'randevular', label: 'Randevu Geçmişi', icon: CalendarDays, pages: ['/appointments'] },
  { key: 'paketler', label: 'Paketler', icon: Package },
  { key: 'adresler', label: 'Adresler', icon: MapPin },
] as const

/**
 * Follows `TABS`, so a renamed or added key shows up as a type error wherever an old one is used.
 */
type TabKey = (typeof TABS)[number]['key']

/**
 * Owns the tab state and passes it through `useOfferedTabs`, whose result feeds the bar and the
 * panels alike, so that both work from the same set of tabs.
 */
function CustomerDetail({ customer }: { customer: Customer }) {
  const [tab, setTab] = useState<TabKey>('genel')
  const offered = useOfferedTabs(TABS, tab)
  // Zero points still get a figure here, because only null and undefined are left out. A negative
  // number such as -20 turns the card red; 0 and above stay amber. The badge in the header is
  // stricter and hides zero.
  const { loyaltyPoints } = customer
  return (
    <>
      <CustomerHeader customer={customer} />
      <div className="mt-6 grid gap-4 cw-xs:grid-cols-3">
        <FigureCard label="Toplam Ziyaret" value={customer.totalVisits} />
        <FigureCard label="Toplam Harcama" value={formatShortLira(customer.totalSpent)} />
        {loyaltyPoints != null && (
          <FigureCard
            label="Sadakat Puanı"
            value={formatPoints(loyaltyPoints)}
            tone={loyaltyPoints < 0 ? 'red' : 'amber'}
            isTinted
            onClick={() => setTab('sadakat')}
          />
        )}
      </div>
      <div className="my-6">
        <TabBar ariaLabel="Müşteri" {...offered} onSelect={setTab} />
      </div>
      <TabPanels {...offered}>{({ key }) => <TabContent tab={key} customer={customer} />}</TabPanels>
    </>
  )
}

/**
 * Maps a tab key to its content. A new entry in `TABS` needs a case here as well, since there is
 * no default to fall back on. Some tabs need the whole customer, others only the id.
 */
function TabContent({ tab, customer }: { tab: TabKey; customer: Customer }) {
  switch (tab) {
    case 'genel':
      return <GeneralTab customer={customer} />
    case 'cari':
      return <AccountTab customer={customer} />
    case 'sadakat':
      return <LoyaltyTab customer={customer} />
    case 'randevular':
      return <AppointmentsTab customerId={customer.id} />
    case 'paketler':
      return <CustomerPackagesTab customer={customer} />
    case 'adresler':
      return <AddressManager entityId={customer.id} entityType="customer" api={customerAddressesApi} />
  }
}

/**
 * Name, badges and the edit button. The company line stays in the markup even without text and is
 * then hidden by the `empty:hidden` class.
 */
function CustomerHeader({ customer }: { customer: Customer }) {
  const navigate = useNavigate()
  // The dialog is mounted only while this is true, so each opening starts with new state rather
  // than with leftovers of the last edit.
  const [isEditing, setEditing] = useState(false)
  // A positive balance is a debt. With 150 owed the badge is amber, or red once the debt limit is
  // exceeded; at 0 or below there is no badge.
  const { balance, isOverDebtLimit } = customer
  return (
    <header className="flex flex-wrap items-center gap-3">
      <IconButton icon={ArrowLeft} label="Müşteriler" onClick={() => navigate('/customers')} />
      <Initials names={[customer.firstName, customer.lastName]} size="lg" />
      <div className="min-w-0 flex-1">
        <h1 className="font-semibold text-2xl wrap-anywhere">{customerName(customer)}</h1>
        <p className="text-muted wrap-anywhere empty:hidden">{customerCompany(customer)}</p>
        <p className="mt-1 flex flex-wrap gap-1">
          <LoyaltyPointsBadge points={customer.loyaltyPoints} />
          <ToneBadge tone="gray">{customerKind(customer)}</ToneBadge>
          {balance > 0 && (
            <ToneBadge tone={isOverDebtLimit ? 'red' : 'amber'}>Bakiye: {formatShortLira(balance)}</ToneBadge>
          )}
        </p>
      </div>
      <Button look="secondary" icon={Pencil} onClick={() => setEditing(true)}>
        Düzenle
      </Button>
      {isEditing && <CustomerEditModal customerId={customer.id} onClose={() => setEditing(false)} />}
    </header>
  )
}
