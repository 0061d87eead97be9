import { successMessage, supplierCustomerLinksApi } from '@/services/api/supplierLinks'
import { CodeInput } from '@/ui/CodeInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { dropBlanks } from '@/ui/rewriteTyped'
import { useWrite } from '@/ui/useWrite'

const SHORTEST_CODE = 6
const LONGEST_CODE = 10

interface JoinDialogProps {
  /** Held by the page until the business has joined with it. */
  code: string
  onType: (code: string) => void
  onClose: () => void
}

/** Makes this business the customer of the one that gave it a code. */
export function JoinDialog({ code, onType, onClose }: JoinDialogProps) {
  const join = useWrite({
    send: (typed: string) => supplierCustomerLinksApi.joinAsCustomer(typed),
    changes: ['businesses'],
    done: answer => successMessage(answer) ?? 'Tedarikçiye bağlandınız',
    failed: 'Bağlantı kurulamadı',
    onDone: () => onType(''),
    onClose,
  })
  return (
    <RecordDialog
      title="Müşteri Olarak Katıl"
      submitLabel="Katıl"
      savingLabel="Bağlanıyor..."
      canSubmit={code.length >= SHORTEST_CODE}
      onSubmit={() => join.run(code)}
      save={join}
      onClose={onClose}
    >
      <p className="mb-4 text-muted">Tedarikçinizden aldığınız davet kodunu girin (6 ya da 10 karakter).</p>
      <FormField label="Davet Kodu">
        <CodeInput
          className="text-center font-mono text-2xl"
          maxLength={LONGEST_CODE}
          onBeforeInput={dropBlanks}
          placeholder="XXXXXX"
          value={code}
          onValueChange={onType}
        />
      </FormField>
    </RecordDialog>
  )
}
