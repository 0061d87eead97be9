/*
 * Shows one piece of equipment in a dialog: its data, figures, plans, and recent appointments and
 * receipts. EditedRecord supplies the record for the id, and the sections are drawn from that one
 * object. Editing is handed to the parent, while deletion runs here behind a confirmation and then
 * closes the dialog.
 */
import { useQueryClient } from '@tanstack/react-query'
import { Pencil, Trash2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type EquipmentDetail, equipmentQuery, maintenanceApi } from '@/services/api/maintenance'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditedRecord } from '@/ui/EditedRecord'
import { FigureCard } from '@/ui/FigureCard'
import { DialogClose, Modal } from '@/ui/Modal'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { maintenanceErrorText } from '../errorText'
import { AppointmentBadge, ReceiptBadges } from '../statusBadges'
import { withPhone } from '../texts'
import { Plans } from './Plans'

/**
 * Given to both EditedRecord and the Modal, so that the two can't show different titles.
 */
const TITLE = 'Ekipman Detayı'

interface EquipmentDetailDialogProps {
  id: string
  /**
   * Only reports the click on the edit button. This dialog doesn't close itself then, so the
   * parent decides what is shown next.
   */
  onEdit: () => void
  onClose: () => void
}

/**
 * Head gets onClose as onDeleted: a finished deletion ends the whole dialog, whereas closing the
 * confirmation only resets Head's own flag and leaves the dialog open.
 */
export const EquipmentDetailDialog = ({ id, onEdit, onClose }: EquipmentDetailDialogProps) => (
  <EditedRecord query={equipmentQuery(id)} title={TITLE} errorText="Ekipman yüklenemedi" onClose={onClose}>
    {equipment => (
      <Modal title={TITLE} size="3xl" onClose={onClose}>
        <div className="space-y-6">
          <Head equipment={equipment} onEdit={onEdit} onDeleted={onClose} />
          <Figures {...equipment} />
          <Plans equipment={equipment} />
          <RecentAppointments {...equipment} />
          <RecentReceipts {...equipment} />
        </div>
        <DialogClose onClose={onClose} />
      </Modal>
    )}
  </EditedRecord>
)

interface HeadProps {
  equipment: EquipmentDetail
  onEdit: () => void
  onDeleted: () => void
}

function Head({ equipment, onEdit, onDeleted }: HeadProps) {
  // Decides only whether the edit and delete buttons are shown; the data in Head is the same for
  // everybody.
  const isOwner = useIsOwner()
  const client = useQueryClient()
  const [isDeleting, setDeleting] = useState(false)
  const { id, name, installDate, warrantyEnd, location, notes } = equipment
  // A missing date becomes a falsy part. If both are missing, the result is falsy too and the
  // paragraph is left out, unlike the line with brand, model and serial number, which then shows
  // "-".
  const dates = joined(
    ' • ',
    installDate && `Kurulum: ${formatIsoDateDotted(installDate)}`,
    warrantyEnd && `Garanti bitişi: ${formatIsoDateDotted(warrantyEnd)}`,
  )
  return (
    <div className="flex flex-wrap items-start gap-3">
      <div className="min-w-0 flex-1 basis-72 text-muted wrap-anywhere">
        <h3 className="flex flex-wrap items-center gap-2 font-semibold text-ink text-lg">
          {name}
          <ToneBadge tone="blue">{equipment.equipmentTypeName}</ToneBadge>
          {!equipment.isActive && <ToneBadge tone="gray">Pasif</ToneBadge>}
        </h3>
        <p>{joined(' • ', equipment.brand, equipment.model, equipment.serialNo) || '-'}</p>
        <p>{withPhone(equipment.customerName, equipment.customerPhone)}</p>
        {location && <p>{location}</p>}
        {dates && <p>{dates}</p>}
        {notes && <p className="mt-2 whitespace-pre-line">{notes}</p>}
      </div>
      {isOwner && (
        <>
          <Button look="secondary" size="sm" icon={Pencil} onClick={onEdit}>
            Düzenle
          </Button>
          <Button look="secondary" size="sm" icon={Trash2} onClick={() => setDeleting(true)}>
            Sil
          </Button>
        </>
      )}
      {isDeleting && (
        <ConfirmWrite
          title="Ekipmanı Sil"
          message={`"${name}" ekipmanını silmek istediğinize emin misiniz? Bağlı kayıtları varsa silinemez, pasife alın.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={async () => {
            // Has to be awaited before the query is removed: if the request rejects, for example
            // because records are linked to the equipment, the next step is skipped and the dialog
            // keeps its data.
            await maintenanceApi.deleteEquipment(id)
            // The dialog below still shows the deleted equipment, and would fetch it once more.
            client.removeQueries({ queryKey: equipmentQuery(id).queryKey })
          }}
          changes={['equipment']}
          done="Ekipman silindi"
          failed="Ekipman silinemedi"
          errorText={maintenanceErrorText}
          onDone={onDeleted}
          onClose={() => setDeleting(false)}
        />
      )}
    </div>
  )
}

/**
 * The totals are fields of their own and aren't counted from recentAppointments or recentReceipts,
 * so they needn't match the number of lines listed below.
 */
const Figures = (equipment: EquipmentDetail) => (
  <div className="grid grid-cols-2 gap-3 cw-sm:grid-cols-4">
    <FigureCard label="Toplam Randevu" value={equipment.totalAppointmentCount} />
    <FigureCard label="Tamamlanan" value={equipment.completedAppointmentCount} />
    <FigureCard label="Toplam Fiş" value={equipment.totalReceiptCount} />
    <FigureCard label="Fiş Cirosu" value={formatMoney(equipment.totalReceiptRevenue)} />
  </div>
)

/**
 * The notes are cut to one line by CSS, so the title holds the full text. It turns null into
 * undefined because the title attribute's type doesn't accept null.
 */
const RecentAppointments = ({ recentAppointments }: EquipmentDetail) => (
  <History title="Son Randevular" empty="Randevu geçmişi yok">
    {recentAppointments.map(({ id, scheduledDate, startTime, notes, status, statusName }) => (
      <li key={id} className="flex items-center gap-3 py-2">
        <span className="whitespace-nowrap tabular-nums">
          {formatIsoDateDotted(scheduledDate)} {startTime}
        </span>
        <span className="min-w-0 flex-1 truncate text-faint text-sm" title={notes ?? undefined}>
          {notes}
        </span>
        <AppointmentBadge value={status} label={statusName} />
      </li>
    ))}
  </History>
)

/**
 * The auto margin on the first span pushes the amount and the badges to the right edge.
 */
const RecentReceipts = ({ recentReceipts }: EquipmentDetail) => (
  <History title="Son Servis Fişleri" empty="Servis fişi yok">
    {recentReceipts.map(receipt => (
      <li key={receipt.id} className="flex flex-wrap items-center gap-3 py-2">
        <span className="mr-auto">
          {receipt.receiptNo} — {formatIsoDateDotted(receipt.receiptDate)}
        </span>
        <span className="tabular-nums">{formatMoney(receipt.grandTotal)}</span>
        <ReceiptBadges {...receipt} />
      </li>
    ))}
  </History>
)

/**
 * The length of children chooses between the list and the empty text, so a caller must pass one
 * mapped array as the only child. With a second child beside it, the array would be nested, and
 * the length would be 2 even without a single record.
 */
const History = ({ title, empty, children }: { title: string; empty: string; children: ReactNode[] }) => (
  <section>
    <h3 className="font-semibold">{title}</h3>
    {children.length > 0 ? (
      <ul className="divide-y divide-line">{children}</ul>
    ) : (
      <p className="py-2 text-faint">{empty}</p>
    )}
  </section>
)
