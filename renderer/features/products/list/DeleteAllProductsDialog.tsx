import { useState } from 'react'
import toast from 'react-hot-toast'
import { productsApi } from '@/services/api/products'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'

const CONFIRMATION = 'SİL'

/** Asks for a typed word, because the products can only be brought back one by one. */
export function DeleteAllProductsDialog({ onClose }: { onClose: () => void }) {
  const [typed, setTyped] = useState('')
  const remove = useWrite({
    send: (_: undefined, { idempotencyKey }) => productsApi.deleteAll(idempotencyKey),
    changes: ['products'],
    failed: 'Ürünler silinirken bir hata oluştu.',
    toastsFailure: true,
    onDone(data) {
      toast.success(`${data.deleted ?? 0} ürün silindi.`)
    },
    onClose,
  })
  return (
    <RecordDialog
      title="Tüm Ürünleri Sil"
      submitLabel="Evet, Tümünü Sil"
      savingLabel="Siliniyor..."
      submitLook="danger"
      canSubmit={typed.trim().toLocaleUpperCase('tr') === CONFIRMATION}
      save={remove}
      onSubmit={() => remove.run(undefined)}
      onClose={onClose}
    >
      <p className="mb-4 text-muted">
        Tüm ürünler silinecek, emin misiniz? Bu işlem ürünleri pasifleştirir (geçmiş sipariş ve stok hareketleri
        korunur). Devam etmek için aşağıya <strong>{CONFIRMATION}</strong> yazın.
      </p>
      <FormField label="Onay">
        <TextInput placeholder={CONFIRMATION} value={typed} onChange={event => setTyped(event.target.value)} />
      </FormField>
    </RecordDialog>
  )
}
