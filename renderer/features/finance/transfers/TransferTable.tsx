/*
 * Lists transfers in a table and opens one of them in a modal that shows its details and attached
 * files. Most columns are fixed, but the files column is made on each render because its button
 * needs the setter of the viewed transfer. That state alone decides whether the modal is shown.
 */
import { Paperclip } from 'lucide-react'
import { useState } from 'react'
import type { Transfer } from '@/services/api/transfers'
import { AttachedFilesList, attachmentCount } from '@/ui/AttachedFilesList'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Modal } from '@/ui/Modal'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { formatLira } from '@/utils/money'
import { transferKindOf } from './transferKinds'

/**
 * Serves both as a component in the modal and as a plain cell function in the columns, since a
 * transfer row has the type it reads.
 */
function KindBadge({ type }: { type: number }) {
  // A type number without a known kind gets a grey "Bilinmeyen" badge instead of breaking the row.
  const [tone, label] = transferKindOf(type)?.badge ?? ['gray', 'Bilinmeyen']
  return <ToneBadge tone={tone}>{label}</ToneBadge>
}

const formatDate = ({ transferDate }: Transfer) => formatTime(transferDate, 'dd MMM yyyy')

export function TransferTable({ transfers }: { transfers: readonly Transfer[] }) {
  // Holds the transfer itself and not its id, so the open modal keeps its content even if a new
  // page of rows arrives.
  const [viewed, setViewed] = useState<Transfer | null>(null)
  return (
    <>
      <DataTable label="Transferler" rows={transfers} columns={[...COLUMNS, filesColumn(setViewed)]} />
      {viewed && <TransferDetail transfer={viewed} onClose={() => setViewed(null)} />}
    </>
  )
}

/**
 * Read by TransferTable only when it renders, so it may stand below it. The formatDate constant,
 * however, is read right here and must be defined above.
 */
const COLUMNS: Column<Transfer>[] = [
  { header: 'Tarih', className: 'whitespace-nowrap', cell: formatDate },
  { header: 'Tür', from: 'md', cell: KindBadge },
  { header: 'Kaynak', isMain: true, cell: ({ sourceDisplay }) => sourceDisplay },
  {
    header: 'Hedef',
    from: 'lg',
    // The note gives the plain name, without the arrow that the cell puts before it.
    note: ({ destinationDisplay }) => destinationDisplay,
    cell: ({ destinationDisplay }) => `→ ${destinationDisplay}`,
  },
  { header: 'Tutar', className: 'money', cell: ({ amount }) => formatLira(amount) },
  {
    header: 'Açıklama',
    from: 'xl',
    // The text is cut after two lines; the title keeps the full description within reach.
    cell: ({ description }) =>
      description ? (
        <span title={description} className="line-clamp-2">
          {description}
        </span>
      ) : (
        '-'
      ),
  },
]

const filesColumn = (onView: (transfer: Transfer) => void): Column<Transfer> => ({
  header: 'Ekler',
  cell(transfer) {
    const count = attachmentCount(transfer.attachments)
    // Without files there is no button, so the modal can't be opened from that row.
    if (count === 0) return null
    return (
      <Button look="quiet" size="sm" icon={Paperclip} title="Ekleri göster" onClick={() => onView(transfer)}>
        {count}
      </Button>
    )
  },
})

const TransferDetail = ({ transfer, onClose }: { transfer: Transfer; onClose: () => void }) => (
  <Modal title="Transfer Detayı" size="lg" onClose={onClose}>
    <KeyValueRow label="Tarih" value={formatDate(transfer)} />
    <KeyValueRow label="Tür" value={<KindBadge type={transfer.type} />} />
    <KeyValueRow label="Kaynak" value={transfer.sourceDisplay} />
    <KeyValueRow label="Hedef" value={transfer.destinationDisplay} />
    <KeyValueRow label="Tutar" value={formatLira(transfer.amount)} />
    {transfer.description && <KeyValueRow label="Açıklama" value={transfer.description} />}
    <div className="mt-4">
      <AttachedFilesList attachments={transfer.attachments} />
    </div>
  </Modal>
)
