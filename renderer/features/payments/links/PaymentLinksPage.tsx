/*
 * Shows the payment links of the active branch with filters, paging and one dialog at a time.
 * usePaymentLinks holds the list state, which the filters change and the table and pager read. The
 * page keeps the open dialog in a single state; the table, the header button and the dialogs
 * themselves move it on, so one dialog can lead to another. The list's query key travels down to
 * the cancel question, which compares the link's status with what the user has seen.
 */
import type { QueryKey } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { customerOption, customerSource } from '@/services/api/customers'
import { type PaymentLink, paymentLinksApi } from '@/services/api/paymentLinks'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { toSelectOptions } from '@/services/enums/options'
import { PAYMENT_LINK_STATUS_LABELS } from '@/services/enums/paymentLinks'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { rowFacts } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { formatMoney } from '@/utils/money'
import { NewPaymentLinkModal } from '../NewPaymentLinkModal'
import { PaymentLinkDetailModal } from './PaymentLinkDetailModal'
import { PaymentLinkTable } from './PaymentLinkTable'
import { SendPaymentLinkModal } from './SendPaymentLinkModal'

/**
 * An empty string means "not filtered". Its type is also the type of the list's filters, so a new
 * filter starts here and must then be passed on in load.
 */
const NO_FILTERS = { status: '', customerId: '', startDate: '', endDate: '' }
const STATUS_OPTIONS = toSelectOptions(PAYMENT_LINK_STATUS_LABELS)

/** The one dialog above the list. */
type Open =
  | { what: 'create' }
  | { what: 'detail'; id: string }
  | { what: 'send'; link: PaymentLink; isFromDetail: boolean }
  | { what: 'cancel'; link: PaymentLink }

export default function PaymentLinksPage() {
  // Null means that no dialog is open. Since there is one value for all dialogs, opening one
  // replaces the other.
  const [open, setOpen] = useState<Open | null>(null)
  const list = usePaymentLinks()
  return (
    <>
      <PageHeader
        title="Ödeme Linkleri"
        subtitle="Müşterilerinize güvenli ödeme bağlantısı gönderin, tahsilatı anında takip edin"
      >
        <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Yeni Ödeme Linki
        </Button>
      </PageHeader>
      <Filters list={list} />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText={whatsAppErrorText(list.query.error, 'Ödeme linkleri yüklenemedi')}
        empty="Ödeme linki bulunamadı"
      >
        {({ items }) => (
          <PaymentLinkTable
            links={items}
            onOpen={(what, link) =>
              setOpen(what === 'detail' ? { what, id: link.id } : { what, link, isFromDetail: false })
            }
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {open && <OpenDialog open={open} listKey={list.queryKey} onChange={setOpen} />}
    </>
  )
}

/**
 * The branch is part of the query key, so the links of two branches are cached apart and a change
 * of branch loads its own list. A staleTime of 0 makes a cached page count as outdated at once.
 */
function usePaymentLinks() {
  const branchId = useAuthStore(({ activeBranchId }) => activeBranchId)
  return usePagedList<PaymentLink, typeof NO_FILTERS>({
    queryKey: ['payment-links', branchId],
    shows: ['money'],
    // The API calls the page number "page", so it is renamed here. Empty filters become undefined,
    // so that '' isn't passed on as a value to filter by; the search text goes on as it is.
    load: ({ pageNumber: page, pageSize, search, ...filters }) =>
      paymentLinksApi.getAll({
        page,
        pageSize,
        search,
        status: filters.status || undefined,
        customerId: filters.customerId || undefined,
        startDate: filters.startDate || undefined,
        endDate: filters.endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    initialPageSize: 25,
    staleTime: 0,
  })
}

function Filters({ list }: { list: ReturnType<typeof usePaymentLinks> }) {
  const { filters, setFilters, search, setSearch } = list
  const customers = useRecordSearch(customerSource, filters.customerId, customerOption)
  // The search text is kept apart from the filters and needs its own check. The two dates are
  // among the filters, so a chosen period alone also brings up the button that clears.
  const isFiltered = search !== '' || Object.values(filters).some(Boolean)
  return (
    <div className="mb-4 flex flex-wrap items-end gap-3">
      <FormField label="Ara" className="w-64">
        <TextInput
          type="search"
          placeholder="Açıklama, müşteri, telefon..."
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
      </FormField>
      <FilterSelect
        label="Durum"
        all="Tüm durumlar"
        options={STATUS_OPTIONS}
        value={filters.status}
        onChange={status => setFilters({ status })}
        className="w-56"
      />
      <FormField label="Müşteri" className="w-56">
        <SearchableSelect
          {...customers.list}
          placeholder="Tüm müşteriler"
          options={customers.options}
          onChange={customerId => setFilters({ customerId })}
        />
      </FormField>
      <PeriodFilter list={list} />
      {isFiltered && (
        <Button look="quiet" title="Filtreleri temizle" onClick={list.clear}>
          Temizle
        </Button>
      )}
    </div>
  )
}

interface OpenDialogProps {
  open: Open
  listKey: QueryKey
  onChange: (open: Open | null) => void
}

/**
 * Maps the open dialog to its component and decides what follows it. A new link leads on to its
 * details, and from there to sending; closing any of them but a sending that began in the details
 * leads back to the list.
 */
function OpenDialog({ open, listKey, onChange }: OpenDialogProps) {
  const close = () => onChange(null)
  switch (open.what) {
    case 'create':
      return <NewPaymentLinkModal onClose={close} onCreated={({ id }) => onChange({ what: 'detail', id })} />
    case 'detail':
      // The details get just the id, and hand back the link they show when the user wants to send
      // it. That link replaces the id in the state.
      return (
        <PaymentLinkDetailModal
          paymentLinkId={open.id}
          onClose={close}
          onSend={link => onChange({ what: 'send', link, isFromDetail: true })}
        />
      )
    case 'send':
      // Closing goes back one step: to the details of the same link if the user came from there,
      // otherwise to the list. The modal also closes itself after a successful sending, so that
      // path ends in the details too.
      return (
        <SendPaymentLinkModal
          link={open.link}
          onClose={() => onChange(open.isFromDetail ? { what: 'detail', id: open.link.id } : null)}
        />
      )
    case 'cancel':
      return <CancelQuestion link={open.link} listKey={listKey} onClose={close} />
  }
}

interface CancelQuestionProps {
  link: PaymentLink
  listKey: QueryKey
  onClose: () => void
}

/**
 * The status is the fact that counts as seen. If a link was pending when the question opened and
 * is under review by the time of the answer, the user has to confirm again. The idempotency key
 * comes from ConfirmWrite and must reach the API unchanged, so that a repeated request can be
 * recognised as the same one.
 */
const CancelQuestion = ({ link, listKey, onClose }: CancelQuestionProps) => (
  <ConfirmWrite
    title="Ödeme Linkini İptal Et"
    message={`${formatMoney(link.amount, { unit: link.currency })} tutarındaki ödeme linkini iptal etmek istediğinize emin misiniz? İptal sonrası müşteri bu linkten ödeme yapamaz.`}
    confirmText="Evet, İptal Et"
    send={({ idempotencyKey }) => paymentLinksApi.cancel(link.id, idempotencyKey)}
    // The customer may just have paid a part. It must be read before the link is gone.
    seen={rowFacts(listKey, link, ({ status }) => status)}
    changes={['money']}
    done="Ödeme linki iptal edildi"
    failed="Ödeme linki iptal edilemedi"
    errorText={whatsAppErrorText}
    onClose={onClose}
  />
)
