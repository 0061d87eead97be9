/*
 * A form for entering a deletion request that arrived by e-mail. `useForm` holds and checks the
 * values, then passes them to `record.run`, which sends them with an idempotency key. The answer
 * becomes a notice through `recordedText` and `mailNotice` and goes to the page by `onRecorded`.
 * While the write is pending, the fieldset disables the inputs.
 */
import {
  accountDeletionRequestsApi,
  type EmailedRequest,
  type RecordedRequest,
} from '@/services/api/accountDeletionRequests'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { INFORMATION_MAILBOX } from '@/utils/build'
import { formatTime } from '@/utils/dates'
import { mailNotice, type Outcome } from './NoticeBanner'
import { deletionErrorText } from './RequestTable'

/**
 * The text used when the server sends no message of its own. A request that was merged into a
 * waiting one names what happened to the link. For a new request the text is the same either way,
 * and the tone set by `mailNotice` shows whether the mail went out: merged false and mail not sent
 * gives 'Talep kaydedildi.' as a warning.
 */
function recordedText({ merged, verificationEmailSent }: RecordedRequest) {
  if (!merged) return 'Talep kaydedildi.'
  return verificationEmailSent
    ? 'Mevcut onay bekleyen talebe eklendi, bağlantı yeniden gönderildi.'
    : 'Mevcut onay bekleyen talebe eklendi; onay bağlantısı bu kez gönderilmedi.'
}

interface RecordDialogProps {
  onRecorded: (notice: Outcome) => void
  onClose: () => void
}

export function RecordEmailDeletionRequestDialog({ onRecorded, onClose }: RecordDialogProps) {
  // The day in Turkey, whatever the zone of the computer. At 22:30 UTC on 31 January it is already
  // 1 February there, so '…-02-01' is both the proposed date and the latest one the date field
  // offers.
  const today = formatTime(new Date(), 'yyyy-MM-dd', { zone: 'turkey' })
  const record = useWrite({
    send: (data: EmailedRequest, { idempotencyKey }) =>
      accountDeletionRequestsApi.recordEmailRequest(data, idempotencyKey),
    changes: ['businesses'],
    failed: 'Talep kaydedilemedi.',
    errorText: deletionErrorText,
    // The answer is used twice: `recordedText` picks the fallback text from `merged`, and
    // `mailNotice` sets the tone and prefers the server's message.
    onDone: answer => onRecorded(mailNotice(answer, recordedText(answer))),
    onClose,
  })
  const form = useForm({
    initialValues: { email: '', reason: '', receivedAt: today, adminNotes: '' },
    // An address of nothing but spaces counts as missing. The form has `noValidate`, so the
    // browser's own check of the e-mail field doesn't stop a submit.
    refuse: ({ email }) => (email.trim() ? undefined : 'E-posta adresi zorunludur.'),
    // Texts are trimmed, and optional ones that end up empty are sent as undefined: a reason of '
    // ' becomes '' and then undefined. A cleared date is left out in the same way, so the server
    // gets no day instead of an empty string.
    onSubmit: ({ email, reason, receivedAt, adminNotes }) =>
      record.run({
        email: email.trim(),
        reason: reason.trim() || undefined,
        receivedAt: receivedAt || undefined,
        adminNotes: adminNotes.trim() || undefined,
      }),
  })
  return (
    <RecordDialog
      isFinal
      title="E-postayla Gelen Talebi Kaydet"
      size="lg"
      noValidate
      form={form}
      save={record}
      cancelLabel="Vazgeç"
      onClose={onClose}
    >
      <fieldset disabled={record.isPending} className="space-y-4">
        <p className="text-muted">
          {INFORMATION_MAILBOX} adresine e-postayla iletilen hesap silme talebini listeye ekler. Talep tarihi e-postanın
          geliş günü olarak kaydedilir (KVKK 30 günlük süre bu tarihten işler).
        </p>
        <FormField label="Gönderen e-posta adresi" required>
          <TextInput
            type="email"
            maxLength={200}
            autoComplete="off"
            placeholder="ad.soyad@posta.example"
            {...form.field('email')}
          />
        </FormField>
        <FormField label="Talep / silme nedeni">
          <TextArea
            rows={3}
            maxLength={500}
            placeholder="E-postadaki talep metni (boş bırakılabilir)"
            {...form.field('reason')}
          />
        </FormField>
        <FormField label="E-postanın geliş tarihi">
          <DateInput max={today} {...form.control('receivedAt')} />
        </FormField>
        <FormField label="Admin notu">
          <TextArea
            rows={2}
            maxLength={600}
            placeholder="Örn. e-postanın konusu, gönderen adı"
            {...form.field('adminNotes')}
          />
        </FormField>
        <Notice tone="blue">
          <p>
            Bu adrese tek kullanımlık bir <strong>onay bağlantısı</strong> e-postalanır. Talep, e-posta sahibi
            bağlantıya tıklayana kadar <strong>işleme alınamaz</strong> (hesap askıya alınamaz).
          </p>
          <p className="mt-1 text-sm">
            Neden: e-postanın gönderen (From) adresi taklit edilebilir; kimlik yalnız bu bağlantıyla kanıtlanır. Adres
            için onay bekleyen bir talep zaten varsa yeni kayıt açılmaz, kayıt o talebe eklenir.
          </p>
        </Notice>
      </fieldset>
    </RecordDialog>
  )
}
