/*
 * Holds the form and the write that the zone and table dialogs share, while the caller supplies
 * the fields and the sending. Submitting hands the form's values to the write, which calls the
 * caller's send.
 */
import type { ReactNode } from 'react'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite, type WriteOptions } from '@/ui/useWrite'

interface FloorFormModalProps<Values extends object> {
  what: 'Bölge' | 'Masa'
  isNew: boolean
  initialValues: Values
  /**
   * Gets the values just as the form holds them, so turning text into numbers is up to the caller.
   */
  send: WriteOptions<Values, unknown>['send']
  onClose: () => void
  /**
   * A function, because the caller's inputs must bind to the form created in here.
   */
  children: (form: ReturnType<typeof useForm<Values>>) => ReactNode
}

/** The dialog for a new or a changed zone or table. */
export function FloorFormModal<Values extends object>(props: FloorFormModalProps<Values>) {
  const { what, isNew, initialValues, send, onClose, children } = props
  const save = useWrite({
    send,
    changes: ['settings', 'floor'],
    done: `${what} başarıyla ${isNew ? 'eklendi' : 'güncellendi'}`,
    failed: `${what} ${isNew ? 'eklenirken' : 'güncellenirken'} hata oluştu`,
    onClose,
  })
  const form = useForm({ initialValues, onSubmit: save.run })
  return (
    <RecordDialog
      title={isNew ? `Yeni ${what} Ekle` : `${what} Düzenle`}
      submitLabel={isNew ? 'Ekle' : 'Güncelle'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">{children(form)}</div>
    </RecordDialog>
  )
}
