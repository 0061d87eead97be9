import type { CustomerBulkResult } from '@/services/api/customers'
import { Button } from '@/ui/Button'
import { DataTable } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { DialogActions, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'

interface ImportResultDialogProps {
  result: Required<CustomerBulkResult>
  onClose: () => void
}

export default function ImportResultDialog({ result, onClose }: ImportResultDialogProps) {
  const { created, skipped, skippedItems } = result
  return (
    <Modal title="Aktarım Sonucu" size="2xl" isUnasked dismissible={false} onClose={onClose}>
      <div className="grid grid-cols-2 gap-4">
        <FigureCard label="Eklendi" value={created} tone="green" />
        <FigureCard label="Atlandı" value={skipped} tone={skipped > 0 ? 'amber' : undefined} />
      </div>
      {created === 0 && skipped > 0 && (
        <Notice tone="amber" className="mt-4">
          Tüm kişiler zaten kayıtlı. Yeni müşteri eklenmedi.
        </Notice>
      )}
      {skippedItems.length > 0 && (
        <>
          <h3 className="mt-5 mb-2 font-medium">Atlanan Kişiler</h3>
          <DataTable
            label="Atlanan Kişiler"
            rows={skippedItems}
            columns={[
              { header: 'Kişi', cell: ({ firstName, lastName }) => `${firstName} ${lastName}` },
              { header: 'Telefon', cell: ({ phone }) => phone },
              { header: 'Neden', cell: ({ reason }) => reason },
            ]}
          />
        </>
      )}
      <DialogActions>
        <Button onClick={onClose}>Tamam</Button>
      </DialogActions>
    </Modal>
  )
}
