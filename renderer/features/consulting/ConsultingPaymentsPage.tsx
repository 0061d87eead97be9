/*
 * Lists the instalments of all cases with filters, two preset buttons and a dialog for collecting
 * a payment. The presets and the filter controls write to the same paged list, so a preset shows
 * up in the controls and can be refined there. The totals above the table are given the loaded
 * page's rows, not every match. Collecting starts from a row that still has something to pay, and
 * the dialog is handed only the ids of the case and the payment.
 */
import { HandCoins, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { consultingPaymentsApi, type ListedPayment } from '@/services/api/consulting'
import { CASE_INSTALLMENT_STATUS_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { usePagedList } from '@/ui/usePagedList'
import { addLocalDays, formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { CaseInstallmentStatusBadge } from './badges'
import { OpenCaseButton } from './cases/OpenCaseButton'
import { FilterBar, StatusFilter, toRequest } from './filters'
import { CollectPaymentModal } from './payments/CollectPaymentModal'
import { PageTotals } from './payments/PageTotals'

const STATUS_OPTIONS = toSelectOptions(CASE_INSTALLMENT_STATUS_LABELS)
const NO_FILTERS = { status: '', startDate: '', endDate: '', overdueOnly: false }
/**
 * Length of the "due soon" preset. The button label spells out its 14 as fixed text, so the two
 * have to be changed together.
 */
const SOON_DAYS = 14

export default function ConsultingPaymentsPage() {
  // The row whose collection dialog is open; `undefined` means none. Closing resets it, which
  // unmounts the dialog, so the next one starts with fresh state.
  const [collected, setCollected] = useState<ListedPayment>()
  const list = usePagedList<ListedPayment, typeof NO_FILTERS>({
    queryKey: ['consulting-payments'],
    shows: ['cases', 'money'],
    load: request => consultingPaymentsApi.getAll(toRequest(request)),
    initialFilters: NO_FILTERS,
  })
  // `setFilters` merges, so each preset must name whatever could get in its way. The overdue
  // preset empties both dates, since a leftover period would hide older debts; it doesn't name the
  // status, which stays as picked. The due-soon preset switches `overdueOnly` off and resets the
  // status along with setting its dates.
  const { filters, setFilters } = list
  // Both ends of the due-soon period derive from this one value, so they cannot fall on different
  // sides of midnight. On 20 March the preset runs from 20 March to 3 April.
  const today = new Date()
  // Built inside the component because its cell needs `setCollected`; the columns without such a
  // need are in `COLUMNS`, and this one is appended after them.
  const actions: Column<ListedPayment> = {
    header: 'İşlem',
    isActions: true,
    // The collect button is missing once nothing remains to be paid, while the button to the case
    // is there for every row.
    cell: payment => (
      <span className="flex">
        {payment.remainingAmount > 0 && (
          <IconButton icon={HandCoins} label="Tahsilat" onClick={() => setCollected(payment)} />
        )}
        <OpenCaseButton caseId={payment.caseId} />
      </span>
    ),
  }
  return (
    <>
      <PageHeader title="Ödeme Planları" subtitle="Tüm dosyaların taksitleri, gecikmeler ve tahsilat">
        <Button look="secondary" onClick={() => setFilters({ overdueOnly: true, startDate: '', endDate: '' })}>
          Gecikmişler
        </Button>
        <Button
          look="secondary"
          onClick={() =>
            setFilters({
              overdueOnly: false,
              status: '',
              startDate: toLocalIsoDate(today),
              endDate: toLocalIsoDate(addLocalDays(today, SOON_DAYS)),
            })
          }
        >
          Vadesi Yaklaşanlar (14 gün)
        </Button>
      </PageHeader>
      <FilterBar list={list} placeholder="Dosya no, müşteri, açıklama...">
        <StatusFilter list={list} options={STATUS_OPTIONS} />
        <PeriodFilter looks="both" list={list} from="Vade Başlangıç" to="Vade Bitiş" />
        <Checkbox
          className="py-2.5"
          checked={filters.overdueOnly}
          onChange={event => setFilters({ overdueOnly: event.target.checked })}
        >
          Sadece gecikmiş
        </Checkbox>
      </FilterBar>
      <QueryView query={list.query} errorText="Taksitler yüklenemedi" empty="Taksit bulunamadı">
        {({ items }) => (
          <>
            <PageTotals payments={items} />
            <DataTable label="Taksitler" rows={items} columns={[...COLUMNS, actions]} />
          </>
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {collected && (
        <CollectPaymentModal
          caseId={collected.caseId}
          paymentId={collected.id}
          onClose={() => setCollected(undefined)}
        />
      )}
    </>
  )
}

const COLUMNS: Column<ListedPayment>[] = [
  {
    header: 'Dosya',
    cell: ({ caseNo, caseTitle }) => (
      <>
        <span className="font-medium">{caseNo}</span>
        <span className="block text-faint text-sm">{caseTitle}</span>
      </>
    ),
  },
  { header: 'Müşteri', from: 'md', cell: ({ customerName }) => customerName },
  {
    header: 'Taksit',
    from: 'xl',
    cell: ({ installmentNo, description }) => (
      <>
        {installmentNo}. taksit
        {description && <span className="line-clamp-2 text-faint text-sm">{description}</span>}
      </>
    ),
    // The cell's content as one string, in a shorter form: instalment 3 with the description
    // "Vize" becomes "3. Vize". Without a description the number stands alone.
    note: ({ installmentNo, description }) => joined(' ', `${installmentNo}.`, description),
  },
  {
    header: 'Vade',
    // Lateness is taken from the row's flag, not worked out from the date. With the flag set and
    // `daysOverdue` 5, "5 gün gecikti" appears under the red date; with 0 or no value, that line
    // is dropped and the date stays red. Without the flag, the day count is ignored.
    cell: ({ dueDate, isOverdue, daysOverdue = 0 }) =>
      isOverdue ? (
        <span className="text-red-ink">
          <span className="inline-flex items-center gap-1 font-bold">
            <TriangleAlert size={14} aria-hidden />
            {formatIsoDateDotted(dueDate)}
          </span>
          {daysOverdue > 0 && <span className="block text-sm">{daysOverdue} gün gecikti</span>}
        </span>
      ) : (
        formatIsoDateDotted(dueDate)
      ),
  },
  {
    header: 'Tutar',
    from: 'lg',
    className: 'money',
    cell: ({ amount, currency }) => formatMoney(amount, { unit: currency }),
  },
  {
    header: 'Kalan',
    className: 'money text-orange-ink',
    // Shown even when it is 0, so a paid instalment reads as a zero amount and not as a dash. Like
    // the full amount, it uses the instalment's own currency.
    cell: ({ remainingAmount, currency }) => formatMoney(remainingAmount, { unit: currency }),
  },
  {
    header: 'Durum',
    from: 'sm',
    cell: ({ status, statusName }) => <CaseInstallmentStatusBadge value={status} label={statusName} />,
  },
]
