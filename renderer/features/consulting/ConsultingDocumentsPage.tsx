/*
 * Lists the documents of all cases in one paged table, narrowed by search, status, an expiry
 * window and a missing-only switch. Filter changes go into the paged list, which turns them into a
 * request; the loaded rows come back through the query view into the table. Each row offers its
 * download and a way to its case. How urgent an expiry looks is decided by the shared document
 * rules, and this code only maps that result to a style.
 */
import { TriangleAlert } from 'lucide-react'
import { consultingDocumentsApi, type ListedDocument } from '@/services/api/consulting'
import { DOCUMENT_STATUS_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { FilterSelect } from '@/ui/FilterSelect'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatIsoDateDotted } from '@/utils/days'
import { DocumentStatusBadge } from './badges'
import { OpenCaseButton } from './cases/OpenCaseButton'
import { DownloadButton } from './documents/DownloadButton'
import { expiryMark, fileText } from './documents/documentRules'
import { FilterBar, StatusFilter, toRequest } from './filters'

const STATUS_OPTIONS = toSelectOptions(DOCUMENT_STATUS_LABELS)
/**
 * The days stay strings because the select and `filters.expiringInDays` both hold strings: '30'
 * becomes the value '30' with the label "30 gün içinde".
 */
const EXPIRY_WINDOWS = ['7', '30', '90'].map(days => ({ value: days, label: `${days} gün içinde` }))
/**
 * Also serves as the type of the filters through `typeof NO_FILTERS`, so a filter added here
 * becomes known to `filters` and `setFilters` as well.
 */
const NO_FILTERS = { status: '', expiringInDays: '', missingOnly: false }

export default function ConsultingDocumentsPage() {
  const list = usePagedList<ListedDocument, typeof NO_FILTERS>({
    queryKey: ['consulting-documents'],
    shows: ['cases'],
    load: request => consultingDocumentsApi.getAll(toRequest(request)),
    initialFilters: NO_FILTERS,
  })
  const { filters, setFilters } = list
  return (
    <>
      <PageHeader
        title="Evrak Takibi"
        subtitle="Tüm dosyalardaki evraklar — eksik, reddedilmiş ve süresi yaklaşanlar"
      />
      <FilterBar list={list} placeholder="Evrak adı, dosya no, müşteri...">
        <StatusFilter list={list} options={STATUS_OPTIONS} />
        <FilterSelect
          label="Süresi Yaklaşan"
          className="w-36"
          options={EXPIRY_WINDOWS}
          value={filters.expiringInDays}
          onChange={expiringInDays => setFilters({ expiringInDays })}
        />
        <Checkbox
          className="py-2.5"
          checked={filters.missingOnly}
          onChange={event => setFilters({ missingOnly: event.target.checked })}
        >
          Sadece eksik evrak
        </Checkbox>
      </FilterBar>
      <QueryView query={list.query} errorText="Evraklar yüklenemedi" empty="Evrak bulunamadı">
        {({ items }) => <DataTable label="Evraklar" rows={items} columns={COLUMNS} />}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * The keys are the marks `expiryMark` can return. A document without a mark gets neither a colour
 * class nor the warning icon.
 */
const MARKS = { expired: 'text-red-ink font-bold', soon: 'text-orange-ink font-bold' }

function Expiry({ document }: { document: ListedDocument }) {
  // The remaining days are tested with `typeof` and not for truthiness, so a document that expires
  // today still shows "(0 gün)". For an expired one the count is left out and only the date
  // remains.
  const { expiryDate, isExpired, daysToExpiry } = document
  // Returns before `expiryMark` is asked, so a document with no expiry date never carries a
  // warning.
  if (!expiryDate) return <span className="text-faint text-sm">Süresiz</span>
  const mark = expiryMark(document)
  return (
    <>
      <span className={`inline-flex items-center gap-1 ${mark ? MARKS[mark] : ''}`}>
        {mark && <TriangleAlert size={14} aria-hidden />}
        {formatIsoDateDotted(expiryDate)}
      </span>
      {!isExpired && typeof daysToExpiry === 'number' && (
        <span className="text-faint text-sm"> ({daysToExpiry} gün)</span>
      )}
    </>
  )
}

/**
 * Stands below the page component that uses it, which works because the component reads it while
 * rendering, after the module has finished loading. In these cells `document` is the row and hides
 * the browser's global of the same name.
 */
const COLUMNS: Column<ListedDocument>[] = [
  {
    header: 'Evrak',
    cell: document => (
      <>
        <span className="font-medium">{document.name}</span>{' '}
        {document.isRequired && <ToneBadge tone="red">Zorunlu</ToneBadge>}
        {document.fileName && (
          <span className="block max-w-72 truncate text-faint text-sm" title={document.fileName}>
            {fileText(document)}
          </span>
        )}
        {document.rejectionReason && (
          <span className="block text-red-ink text-sm">Red: {document.rejectionReason}</span>
        )}
      </>
    ),
  },
  {
    header: 'Dosya',
    from: 'xl',
    cell: ({ caseNo, caseTitle }) => (
      <>
        {caseNo}
        <span className="block text-faint text-sm">{caseTitle}</span>
      </>
    ),
    // The cell returns markup, so the same two values are given here once more as a plain string.
    // A change to what the cell shows belongs here too.
    note: ({ caseNo, caseTitle }) => `${caseNo} ${caseTitle}`,
  },
  { header: 'Müşteri', from: 'lg', cell: ({ customerName }) => customerName },
  { header: 'Son Kullanma', from: 'md', cell: document => <Expiry document={document} /> },
  { header: 'Durum', cell: document => <DocumentStatusBadge document={document} /> },
  {
    header: 'İşlem',
    isActions: true,
    cell: document => (
      <span className="flex">
        <DownloadButton document={document} />
        <OpenCaseButton caseId={document.caseId} />
      </span>
    ),
  },
]
