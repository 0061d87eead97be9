import { useWrite } from '@/ui/useWrite'

interface RecordSave<Input> {
  /** Undefined for a new record. */
  id: string | undefined
  create: (input: Input, idempotencyKey: string) => Promise<unknown>
  update: (id: string, input: Input) => Promise<unknown>
  /** First word of the toasts: "Lokasyon" gives "Lokasyon oluşturuldu" or "Lokasyon güncellendi". */
  name: string
  onClose: () => void
}

/** The write behind the form of a new or a stored record. */
export const useRecordSave = <Input>({ id, create, update, name, onClose }: RecordSave<Input>) =>
  useWrite({
    send: (input: Input, { idempotencyKey }) => (id ? update(id, input) : create(input, idempotencyKey)),
    changes: ['vehicles'],
    done: id ? `${name} güncellendi` : `${name} oluşturuldu`,
    failed: 'İşlem sırasında hata oluştu',
    onClose,
  })
