/*
 * Lists the machines with search, status filter and paging, and offers dialogs to create, edit and
 * delete them. The page component owns the dialogs and hands only actionsOf down, while
 * MachineList owns everything that concerns the list. A deletion reports "production" as changed,
 * the name under which the list declares what it shows.
 */
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { machineQuery, type ProductionMachine, productionMachinesApi } from '@/services/api/production'
import { toSelectOptions } from '@/services/enums/options'
import { MACHINE_STATUS_LABELS } from '@/services/enums/production'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { formatTlPrice } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { machineErrorText } from './errorText'
import { MachineFormModal } from './machines/MachineFormModal'
import { MachineStatusBadge } from './statusBadges'

/**
 * Built once from the label table, so a status added there also appears in the filter.
 */
const STATUS_OPTIONS = toSelectOptions(MACHINE_STATUS_LABELS)

export default function ProductionMachinesPage() {
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf: machineQuery,
    title: 'Makine Düzenle',
    errorText: 'Makine yüklenemedi',
    form: (machine, onClose) => <MachineFormModal machine={machine} onClose={onClose} />,
    // Called with a machine, so that the question can name it and send can delete by the id of
    // that same machine.
    deletionOf: ({ id, name }) => ({
      title: 'Makineyi Sil',
      message: `"${name}" makinesini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`,
      confirmText: 'Evet, Sil',
      cancelText: 'İptal',
      send: () => productionMachinesApi.delete(id),
      changes: ['production'],
      done: 'Makine başarıyla silindi',
      failed: 'Makine silinirken bir hata oluştu',
      errorText: machineErrorText,
    }),
  })
  return (
    <>
      <PageHeader title="Makine Tanımları">
        <Button icon={Plus} onClick={create}>
          Yeni Makine
        </Button>
      </PageHeader>
      <MachineList actionsOf={actionsOf} />
      {dialogs}
    </>
  )
}

/**
 * Gets the row actions from outside, because the dialogs that they open are rendered by the page
 * and not in here.
 */
function MachineList({ actionsOf }: { actionsOf: (machine: ProductionMachine) => ReactNode }) {
  // The status filter is text, since that is what a select element yields; an empty text means all
  // statuses.
  const list = usePagedList<ProductionMachine, { status: string }>({
    queryKey: ['production-machines'],
    shows: ['production'],
    // The text is checked before it is converted, which matters for a status of 0: "0" is a
    // non-empty text and is sent as the number 0, while an empty filter becomes undefined.
    // Checking the converted number instead would treat both as no filter.
    load: ({ pageNumber: page, pageSize, search, status }) =>
      productionMachinesApi.getAll({ search, status: status ? Number(status) : undefined, page, pageSize }),
    initialFilters: { status: '' },
    dropsRows: true,
  })
  return (
    <>
      <div className="mb-4 flex flex-wrap gap-3">
        <TextInput
          type="search"
          aria-label="Makine ara"
          placeholder="Ara (isim, kod)"
          className="max-w-md"
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        <SelectInput
          aria-label="Durum"
          className="w-48!"
          placeholder="Tüm Durumlar"
          options={STATUS_OPTIONS}
          value={list.filters.status}
          onChange={event => list.setFilters({ status: event.target.value })}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Makineler yüklenemedi"
        empty="Henüz makine tanımlanmamış."
      >
        {({ items }) => (
          <DataTable
            label="Makineler"
            rows={items}
            columns={[...COLUMNS, { header: 'İşlemler', isActions: true, cell: actionsOf }]}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/** True from the day itself on. */
const isDue = (day: string) => day.slice(0, 10) <= toLocalIsoDate(new Date())

/**
 * Stands below the component that uses it, which works because MachineList renders only after the
 * whole module has run. The cells also rely on isDue above.
 */
const COLUMNS: Column<ProductionMachine>[] = [
  { header: 'Kod', from: 'sm', className: 'whitespace-nowrap', cell: ({ code }) => code },
  {
    header: 'Makine Adı',
    isMain: true,
    // The description goes on a line of its own under the name; without one, no empty line is
    // added.
    cell: ({ name, description }) => (
      <>
        <span className="font-medium">{name}</span>
        {description && <span className="block text-faint text-sm">{description}</span>}
      </>
    ),
  },
  { header: 'Konum', from: 'xl', cell: ({ location }) => location || '-' },
  { header: 'Durum', cell: ({ status }) => <MachineStatusBadge value={status} /> },
  { header: 'Saatlik Ücret', from: 'md', className: 'money', cell: ({ hourlyRate }) => formatTlPrice(hourlyRate) },
  {
    header: 'Kapasite',
    from: '2xl',
    // A missing unit adds nothing; without the fallback the word "undefined" or "null" would stand
    // after the number.
    cell: ({ capacity, capacityUnit }) => `${formatNumber(capacity, [0, 3])} ${capacityUnit ?? ''}`,
  },
  {
    header: 'Bakım',
    from: 'lg',
    // isDue compares the first ten characters as text, which works because ISO days sort in the
    // order of time. If today is the 10th, maintenance on the 9th or the 10th is shown in bold red
    // and on the 11th in normal type. A time after the day is cut off and plays no part, and a
    // machine without a day shows "-".
    cell: ({ nextMaintenanceDate: day }) =>
      day ? <span className={isDue(day) ? 'font-bold text-red-ink' : ''}>{formatIsoDateDotted(day)}</span> : '-',
  },
]
