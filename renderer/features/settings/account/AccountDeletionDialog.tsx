/*
 * Collects an e-mail address and a reason for deleting the account and sends them as a request.
 * `useForm` holds the input and asks `refuse` for an objection, its `onSubmit` passes the cleaned
 * values to `useWrite`, and `RecordDialog` gets both to show the form and the state of the
 * sending. The address is cleaned by the same `toAddress` for the check and for the sending, while
 * the field keeps what was typed.
 */
import { TriangleAlert } from 'lucide-react'
import { accountDeletionApi } from '@/services/api/auth'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { createErrorText } from '@/utils/apiErrors'
import { plainLowerCase } from '@/utils/text'

/**
 * The Turkish text is label and value at once, so the request carries the text that the user
 * chose; a changed wording also changes what is sent. `as const` keeps the tone a literal within
 * the mapped objects.
 */
const REASONS = [
  'Hizmeti artık kullanmıyorum',
  'İşletmemi kapattım',
  'Başka bir uygulamaya geçiyorum',
  'Gizlilik / veri endişeleri',
  'Maliyet / fiyatlandırma',
  'Diğer',
].map(reason => ({ value: reason, label: reason, tone: 'red' as const }))

/**
 * An empty `reason` means that none is chosen yet, so no button is preselected. The type of this
 * object is also the input type of `refuse`.
 */
const NO_REQUEST = { email: '', reason: '' }

/** Without Turkish rules, which turn I into ı: e-mail addresses have no ı. */
const toAddress = (typed: string) => plainLowerCase(typed.trim())

/**
 * Returns the text of the first objection, or undefined if the form may be sent. With both fields
 * empty, only the one about the address appears.
 */
function refuse({ email, reason }: typeof NO_REQUEST) {
  if (!toAddress(email).includes('@')) return 'Geçerli bir email adresi giriniz.'
  if (!reason) return 'Silme nedenini seçiniz.'
}

/** Asks the platform to delete the account with all data of the business. An employee of the platform decides. */
export function AccountDeletionDialog({ onClose }: { onClose: () => void }) {
  // `changes` is empty because the request alters none of the data that the app has read. The code
  // `DUPLICATE_REQUEST` gets a text of its own, as trying again with the same address wouldn't
  // help.
  const request = useWrite({
    send: accountDeletionApi.requestAccountDeletion,
    changes: [],
    done: 'Hesap silme talebiniz alındı. 7 iş günü içinde işleme alınacak.',
    failed: 'Talep gönderilemedi.',
    errorText: createErrorText({ DUPLICATE_REQUEST: 'Bu email adresi için zaten bir silme talebi alınmış.' }),
    onClose,
  })
  const form = useForm({
    initialValues: NO_REQUEST,
    refuse,
    // Cleans the address again, because the form values are still the raw input with its spaces
    // and capitals.
    onSubmit: ({ email, reason }) => request.run({ email: toAddress(email), reason }),
  })
  return (
    <RecordDialog
      isFinal
      title="Hesap Silme Talebi"
      subtitle="Talebiniz 7 iş günü içinde işleme alınır"
      size="lg"
      submitLabel="Silme Talebini Gönder"
      submitLook="danger"
      savingLabel="Gönderiliyor..."
      cancelLabel="Vazgeç"
      noValidate
      form={form}
      save={request}
      onClose={onClose}
    >
      <div className="space-y-4">
        <Notice tone="red" className="flex gap-3">
          <TriangleAlert size={18} aria-hidden className="mt-0.5 shrink-0" />
          <p>
            <strong className="block">Önemli — Geri Alınamaz Talep</strong>
            Talebiniz onaylandığında hesabınız ve işletmenize ait tüm veriler (müşteriler, randevular, ödemeler,
            raporlar, ürünler, çalışanlar) kalıcı olarak silinecektir. Aynı email adresi ile sadece bir talep
            oluşturulabilir.
          </p>
        </Notice>
        <FormField
          label="İletişim Email Adresiniz"
          hint="Bu adres talebinizle birlikte kaydedilir; sonuç ayrıca e-postayla bildirilmez. Talebinizin durumunu destek kanallarımızdan takip edebilirsiniz."
        >
          <TextInput type="email" autoComplete="email" placeholder="ornek@isletme.com" {...form.field('email')} />
        </FormField>
        <ChoiceButtons
          label="Silme Nedeniniz"
          options={REASONS}
          value={form.values.reason}
          onChange={reason => form.setValue('reason', reason)}
        />
      </div>
    </RecordDialog>
  )
}
