/*
 * Dialog that creates a case. Its form joins the values shared by the case forms with a customer
 * and a case type, which the edit dialog doesn't offer. A submit is first checked by `refuse`,
 * then converted and sent; when the write closes the dialog, the caller also learns the new id.
 * `useTypeCurrency` is given the form and the names of its amount fields, and supplies the
 * currency for their labels and the props of the type field.
 */
import { consultingCasesApi, type NewCase } from '@/services/api/consulting'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { CaseTypeField, CustomerField } from '../choices'
import { consultingErrorText } from '../errorText'
import { useTypeCurrency } from '../typeCurrency'
import { CASE_FORM_GRID, CaseFormFields } from './CaseFormFields'
import { caseFormValues, toCaseInput } from './caseForm'

interface NewCaseModalProps {
  onClose: () => void
  /**
   * The id is undefined if there is no answer to take it from, so callers must handle that.
   */
  onCreated: (id: string | undefined) => void
}

export function NewCaseModal({ onClose, onCreated }: NewCaseModalProps) {
  const create = useWrite({
    // The idempotency key from `useWrite` travels with the request, so that a repeated send can be
    // recognised as the same creation.
    send: (data: NewCase, { idempotencyKey }) => consultingCasesApi.create(data, idempotencyKey),
    changes: ['cases'],
    done: 'Dosya oluşturuldu',
    failed: 'Dosya oluşturulamadı',
    errorText: consultingErrorText,
    // The inner `onClose()` calls the prop, not this method: a method in an object literal doesn't
    // bind its own name. The dialog is closed before the caller gets the id.
    onClose(answer) {
      onClose()
      onCreated(answer?.id)
    },
  })
  const form = useForm({
    initialValues: { customerId: '', caseTypeId: '', ...caseFormValues() },
    // The first problem found is the one reported: without a customer and a title, the message is
    // about the customer.
    refuse({ customerId, caseTypeId, title }) {
      if (!customerId) return 'Müşteri seçimi zorunludur'
      if (!caseTypeId) return 'Dosya tipi seçimi zorunludur'
      if (!title.trim()) return 'Dosya başlığı zorunludur'
    },
    // The two ids are taken out and added again because `toCaseInput` returns only the shared
    // fields. An empty fee stays null here, whereas the edit dialog sends 0.
    onSubmit: ({ customerId, caseTypeId, ...values }) => create.run({ customerId, caseTypeId, ...toCaseInput(values) }),
  })
  const { currency, typeField } = useTypeCurrency(form, ['agreedFee', 'discountAmount'])
  return (
    <RecordDialog
      title="Yeni Danışmanlık Dosyası"
      size="2xl"
      showCloseButton={false}
      form={form}
      save={create}
      submitLabel="Dosyayı Aç"
      savingLabel="Oluşturuluyor..."
      onClose={onClose}
    >
      <div className={CASE_FORM_GRID}>
        <CustomerField
          label="Müşteri"
          placeholder="Müşteri seçin"
          required
          className="cw-xs:col-span-3"
          {...form.control('customerId')}
        />
        <CaseTypeField
          label="Dosya Tipi"
          placeholder="Tip seçin"
          required
          className="cw-xs:col-span-3"
          {...typeField}
        />
        <CaseFormFields
          form={form}
          titleField={{
            label: 'Dosya Başlığı',
            placeholder: 'örn: ABD B1/B2 Turistik Vize Başvurusu',
            required: true,
          }}
          currency={currency}
          partnerLabel="Partner / Kurum"
          feePlaceholder="Tip varsayılanı"
        />
      </div>
      <p className="mt-4 text-faint text-sm">
        Dosya, tipin başlangıç aşamasıyla açılır ve tipin evrak şablonu checklist olarak kopyalanır.
      </p>
    </RecordDialog>
  )
}
