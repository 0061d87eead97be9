/*
 * Shows one supplier, picked by the id in the route, with its key figures, tabs and the dialogs
 * that change it. The outer component loads the record, and SupplierDetail holds the current tab
 * and the open dialog. The header and the account tab only ask for a dialog through a callback, so
 * each dialog is mounted in one place however it was requested. Payment and adjustment go through
 * EditedRecord, as both depend on the balance.
 */
import { useQuery } from '@tanstack/react-query'
import { ArrowLeft, Banknote, IdCard, MapPin, Package, Pencil, ReceiptText, Scale } from 'lucide-react'
import { useState } from 'react'
import { useNavigate, useParams } from 'react-router'
import { AddressManager } from '@/features/customers/AddressManager'
import { supplierAddressesApi } from '@/services/api/addresses'
import { type Supplier, supplierQuery } from '@/services/api/suppliers'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button, IconButton } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { FigureCard } from '@/ui/FigureCard'
import { Initials } from '@/ui/Initials'
import { PageLoader } from '@/ui/loading'
import { useOfferedTabs } from '@/ui/pageAccess'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatNumber } from '@/utils/numbers'
import { AccountTab } from './AccountTab'
import { DocumentsTab } from './DocumentsTab'
import { GeneralTab } from './GeneralTab'
import { SupplierBalance } from './SupplierBalance'
import { SupplierBalanceAdjustmentModal } from './SupplierBalanceAdjustmentModal'
import { SupplierEditModal } from './SupplierEditModal'
import { SupplierPaymentModal } from './SupplierPaymentModal'

export default function SupplierDetailPage() {
  // The route parameter is typed as possibly undefined, and the default gives the query and the
  // key a string in every case.
  const { id = '' } = useParams()
  const supplier = useQuery(supplierQuery(id))
  return (
    <QueryView query={supplier} loading={<PageLoader />} errorText="Tedarikçi bulunamadı">
      {/* The key resets tabs and dialogs when another supplier is opened. */}
      {loaded => <SupplierDetail key={id} supplier={loaded} />}
    </QueryView>
  )
}

/**
 * The literal keys become TabKey, so a tab added here also needs a case in TabContent. Only the
 * stock tab names a page, which useOfferedTabs receives as part of this list.
 */
const SUPPLIER_DETAIL_TABS = [
  { key: 'genel', label: 'Genel Bilgi', icon: IdCard },
  { key: 'cari', label: 'Cari Hareketler', icon: ReceiptText },
  { key: 'stok', label: 'Stok Hareketleri', icon: Package, pages: ['/stock-movements'] },
  { key: 'adresler', label: 'Adresler', icon: MapPin },
] as const

type TabKey = (typeof SUPPLIER_DETAIL_TABS)[number]['key']

/**
 * One value instead of three flags means that no two of these dialogs can be open at once.
 */
type Dialog = 'edit' | 'pay' | 'adjust'

interface SupplierProps {
  supplier: Supplier
  /**
   * SupplierDetail passes its state setter here, so a call replaces whichever dialog was open.
   */
  onOpen: (dialog: Dialog) => void
}

function SupplierDetail({ supplier }: { supplier: Supplier }) {
  const [tab, setTab] = useState<TabKey>('genel')
  // The same result is spread into TabBar and TabPanels, so the bar and the panels can't disagree
  // about which tabs exist.
  const offered = useOfferedTabs(SUPPLIER_DETAIL_TABS, tab)
  const [dialog, setDialog] = useState<Dialog | null>(null)
  const close = () => setDialog(null)
  // Shared by the payment and adjustment dialogs, which add only their titles. Their forms get the
  // record that EditedRecord hands to its child function, not the supplier this page was rendered
  // with. The edit dialog takes just the id and stays outside this arrangement.
  const onBalance = {
    query: supplierQuery(supplier.id),
    // Of the whole record only the balance matters here, since it is the figure on which the user
    // bases the amount to pay or correct.
    seen: ({ balance }: Supplier) => balance,
    errorText: 'Tedarikçi bilgileri yüklenemedi.',
    onClose: close,
  }
  return (
    <>
      <SupplierHeader supplier={supplier} onOpen={setDialog} />
      <div className="mt-6 grid gap-4 cw-xs:grid-cols-3">
        <FigureCard label="Bakiye" value={<SupplierBalance balance={supplier.balance} />} />
        <FigureCard label="Vergi Numarası" value={supplier.taxNumber || '-'} />
        <FigureCard label="Vergi Dairesi" value={supplier.taxOffice || '-'} />
      </div>
      <div className="my-6">
        <TabBar ariaLabel="Tedarikçi" {...offered} onSelect={setTab} />
      </div>
      <TabPanels {...offered}>{({ key }) => <TabContent tab={key} supplier={supplier} onOpen={setDialog} />}</TabPanels>
      {dialog === 'edit' && <SupplierEditModal supplierId={supplier.id} onClose={close} />}
      {dialog === 'pay' && (
        <EditedRecord {...onBalance} title="Tedarikçiye Ödeme">
          {read => <SupplierPaymentModal supplier={read} onClose={close} />}
        </EditedRecord>
      )}
      {dialog === 'adjust' && (
        <EditedRecord {...onBalance} title="Bakiye Düzeltme">
          {read => <SupplierBalanceAdjustmentModal supplier={read} onClose={close} />}
        </EditedRecord>
      )}
    </>
  )
}

/**
 * Only the account tab asks for dialogs. The small wrappers fix the dialog's name, so AccountTab
 * needs to know nothing of the Dialog type.
 */
function TabContent({ tab, supplier, onOpen }: SupplierProps & { tab: TabKey }) {
  // There is no default case: a key without its own case would return undefined and leave the
  // panel without content.
  switch (tab) {
    case 'genel':
      return <GeneralTab supplier={supplier} />
    case 'cari':
      return <AccountTab supplier={supplier} onPay={() => onOpen('pay')} onAdjust={() => onOpen('adjust')} />
    case 'stok':
      return <DocumentsTab supplierId={supplier.id} />
    case 'adresler':
      return <AddressManager entityId={supplier.id} entityType="supplier" api={supplierAddressesApi} />
  }
}

/**
 * A balance above zero is a debt to the supplier, and the red badge and the payment button both
 * depend on it. At 0 or at -50 they are absent, while adjusting and editing remain possible.
 * AccountTab applies the same rule to its own payment button, so a change to one belongs in the
 * other.
 */
function SupplierHeader({ supplier, onOpen }: SupplierProps) {
  // The arrow goes to the supplier list by its path and not one step back in history, so it leads
  // to the same place when the page was opened directly.
  const navigate = useNavigate()
  const { name, contactPerson, isActive, balance } = supplier
  return (
    <header className="flex flex-wrap items-center gap-3">
      <IconButton icon={ArrowLeft} label="Tedarikçiler" onClick={() => navigate('/suppliers')} />
      <Initials names={[name || 'T']} size="lg" />
      <div className="min-w-72 flex-1">
        <h1 className="font-semibold text-2xl wrap-anywhere">{name}</h1>
        <p className="mt-1 flex flex-wrap items-center gap-2">
          {contactPerson && <span className="text-muted">{contactPerson}</span>}
          <ActiveBadge isActive={isActive} />
          {balance > 0 && <ToneBadge tone="red">Borç: {formatNumber(balance, [0, 3])} ₺</ToneBadge>}
        </p>
      </div>
      <div className="flex flex-wrap gap-3">
        {balance > 0 && (
          <Button icon={Banknote} onClick={() => onOpen('pay')}>
            Ödeme Yap
          </Button>
        )}
        <Button look="secondary" icon={Scale} onClick={() => onOpen('adjust')}>
          Bakiye Düzelt
        </Button>
        <Button look="secondary" icon={Pencil} onClick={() => onOpen('edit')}>
          Düzenle
        </Button>
      </div>
    </header>
  )
}
