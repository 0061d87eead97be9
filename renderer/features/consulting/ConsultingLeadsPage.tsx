/*
 * Lists leads with filters and lets the user create, edit, delete or convert them into a case. The
 * page holds the list, the record dialogs and the lead being converted; the list component below
 * only draws them and reports clicks back through callbacks. A conversion starts from a table row,
 * but its form is filled from the record queried by id. Once a lead has a case, its row offers
 * that case instead of the conversion.
 */
import { ArrowRightLeft, Plus, TriangleAlert } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type ConsultingLead, consultingLeadQuery, consultingLeadsApi } from '@/services/api/consulting'
import { LEAD_SOURCE_LABELS, LEAD_STATUS_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { NewFromRecord } from '@/ui/EditedRecord'
import { FilterSelect } from '@/ui/FilterSelect'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { LeadStatusBadge } from './badges'
import { consultingDeletion } from './ConfirmDeletion'
import { OpenCaseButton } from './cases/OpenCaseButton'
import { CaseTypeField, StaffField } from './choices'
import { FilterBar, StatusFilter, toRequest } from './filters'
import { ConsultingLeadModal } from './leads/ConsultingLeadModal'
import { ConvertLeadModal } from './leads/ConvertLeadModal'

const STATUS_OPTIONS = toSelectOptions(LEAD_STATUS_LABELS)
const SOURCE_OPTIONS = toSelectOptions(LEAD_SOURCE_LABELS)
/**
 * The starting filters and, through `typeof`, their type. All are strings, ids included, because
 * the fields bound to them hand back strings.
 */
const NO_FILTERS = { status: '', source: '', caseTypeId: '', assignedStaffId: '' }

export default function ConsultingLeadsPage() {
  // Set to a row, this opens the conversion dialog; `undefined` closes it. Only the row's id is
  // used: `NewFromRecord` queries the lead again, and the form receives that result instead of the
  // list row, which may have aged since the list was loaded.
  const [converted, convert] = useState<ConsultingLead>()
  const list = useLeadList()
  // The three results belong together: `create` goes to the header button, `actionsOf` supplies
  // the buttons of each row, and `dialogs` has to be rendered on the page, since that is where the
  // forms they open appear.
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf: consultingLeadQuery,
    title: 'Adayı Düzenle',
    errorText: 'Aday yüklenemedi',
    form: (lead, onClose) => <ConsultingLeadModal lead={lead} onClose={onClose} />,
    // Only describes the deletion for one lead. The request sits in the `send` function, so
    // building the description sends nothing.
    deletionOf: lead =>
      consultingDeletion({
        title: 'Adayı Sil',
        message: `"${lead.fullName}" adayını silmek istediğinize emin misiniz?`,
        send: () => consultingLeadsApi.delete(lead.id),
        done: 'Aday silindi',
        failed: 'Aday silinemedi',
      }),
  })
  return (
    <>
      <PageHeader title="Aday Müşteriler" subtitle="Aday takibi, takip tarihleri ve dosyaya dönüşüm">
        <Button icon={Plus} onClick={create}>
          Yeni Aday
        </Button>
      </PageHeader>
      <LeadList list={list} actionsOf={actionsOf} onConvert={convert} />
      {dialogs}
      {converted && (
        <NewFromRecord
          query={consultingLeadQuery(converted.id)}
          title="Dosyaya Dönüştür"
          errorText="Aday yüklenemedi"
          onClose={() => convert(undefined)}
        >
          {lead => <ConvertLeadModal lead={lead} onClose={() => convert(undefined)} />}
        </NewFromRecord>
      )}
    </>
  )
}

/**
 * Kept as a hook of its own so that `LeadListProps` can take its type from `ReturnType` and follow
 * any change to the filters or the row type. The page calls it once and hands the result down.
 */
const useLeadList = () =>
  usePagedList<ConsultingLead, typeof NO_FILTERS>({
    queryKey: ['consulting-leads'],
    shows: ['cases'],
    load: request => consultingLeadsApi.getAll(toRequest(request)),
    initialFilters: NO_FILTERS,
  })

interface LeadListProps {
  list: ReturnType<typeof useLeadList>
  actionsOf: (lead: ConsultingLead) => ReactNode
  onConvert: (lead: ConsultingLead) => void
}

/**
 * The filter controls write partial changes: picking a source sends `{ source }` alone and leaves
 * the other filters as they are. The table's columns are the fixed ones followed by the action
 * column, which is rebuilt on each render around the current callbacks.
 */
function LeadList({ list, actionsOf, onConvert }: LeadListProps) {
  const { filters, setFilters } = list
  return (
    <>
      <FilterBar list={list} placeholder="Ad, telefon, e-posta...">
        <StatusFilter list={list} options={STATUS_OPTIONS} />
        <FilterSelect
          label="Kaynak"
          className="w-40"
          all="Tüm kaynaklar"
          options={SOURCE_OPTIONS}
          value={filters.source}
          onChange={source => setFilters({ source })}
        />
        <CaseTypeField
          label="İlgilendiği Hizmet"
          placeholder="Tüm tipler"
          className="w-48"
          value={filters.caseTypeId}
          onValueChange={caseTypeId => setFilters({ caseTypeId })}
        />
        <StaffField
          label="Personel"
          placeholder="Tüm personel"
          className="w-44"
          value={filters.assignedStaffId}
          onValueChange={assignedStaffId => setFilters({ assignedStaffId })}
        />
      </FilterBar>
      <QueryView query={list.query} errorText="Adaylar yüklenemedi" empty="Aday bulunamadı">
        {({ items }) => (
          <DataTable label="Adaylar" rows={items} columns={[...COLUMNS, actionColumn(actionsOf, onConvert)]} />
        )}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

const COLUMNS: Column<ConsultingLead>[] = [
  {
    header: 'Aday',
    cell: ({ fullName, phone, email }) => (
      <>
        <span className="font-medium">{fullName}</span>
        <span className="block text-faint text-sm">{joined(' • ', phone, email) || '-'}</span>
      </>
    ),
  },
  {
    header: 'İlgilendiği Hizmet',
    noteLabel: 'Hizmet',
    from: 'lg',
    cell: ({ caseTypeName, assignedStaffName }) => (
      <>
        {caseTypeName || '-'}
        {assignedStaffName && <span className="block text-faint text-sm">{assignedStaffName}</span>}
      </>
    ),
    // A string version of the cell, which is markup. It joins the service and the staff member but
    // has no dash of its own for a lead with neither.
    note: ({ caseTypeName, assignedStaffName }) => joined(' • ', caseTypeName, assignedStaffName),
  },
  { header: 'Kaynak', from: 'xl', cell: ({ sourceName }) => sourceName },
  {
    header: 'Takip',
    // The red style and the icon follow the flag delivered with the row; the date is not compared
    // with today here.
    cell: ({ nextFollowUpDate: day, isFollowUpOverdue }) => (
      <span className={isFollowUpOverdue ? 'inline-flex items-center gap-1 font-medium text-red-ink' : ''}>
        {isFollowUpOverdue && <TriangleAlert size={14} aria-hidden />}
        {formatIsoDateDotted(day)}
      </span>
    ),
  },
  {
    header: 'Tahmini Değer',
    from: 'md',
    className: 'money',
    // Tested for truthiness, so an estimate of 0 shows a dash just like a missing one. Amounts are
    // formatted in the lead's own currency, as rows may differ.
    cell: ({ estimatedValue, currency }) => (estimatedValue ? formatMoney(estimatedValue, { unit: currency }) : '-'),
  },
  {
    header: 'Durum',
    // The conversion badge depends on `convertedCaseId` and not on the status, so it can stand
    // beside any status.
    cell: ({ status, statusName, convertedCaseId }) => (
      <span className="flex flex-wrap gap-1">
        <LeadStatusBadge value={status} label={statusName} />
        {convertedCaseId && <ToneBadge tone="purple">Dönüştürüldü</ToneBadge>}
      </span>
    ),
  },
]

/**
 * A function and not an entry in `COLUMNS`, because its cell needs callbacks that exist only
 * inside the page component.
 */
const actionColumn = (
  actionsOf: (lead: ConsultingLead) => ReactNode,
  onConvert: (lead: ConsultingLead) => void,
): Column<ConsultingLead> => ({
  header: 'İşlem',
  isActions: true,
  // A lead has either the button to its case or the conversion button, never both, so one that
  // already has a case is not offered for conversion again. The edit and delete actions follow in
  // both cases.
  cell: lead => (
    <span className="flex">
      {lead.convertedCaseId ? (
        <OpenCaseButton caseId={lead.convertedCaseId} />
      ) : (
        <IconButton icon={ArrowRightLeft} label="Dosyaya Dönüştür" onClick={() => onConvert(lead)} />
      )}
      {actionsOf(lead)}
    </span>
  ),
})
