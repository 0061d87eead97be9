/*
 * Collects the recipients of a bulk send from two sources, selected businesses and an uploaded
 * list, together with an optional upper limit. The card keeps none of these values: they come in
 * as props, and uploads, removals and the typed limit go out as partial changes to the campaign.
 * Of an upload only the parse result is kept. Which of its entries count depends on the channel,
 * so the card and the file summary both take their number from fileRecipients.
 */
import { Upload, X } from 'lucide-react'
import { memo } from 'react'
import { type BulkRecipientParseResult, bulkOutreachApi, type OutreachChannel } from '@/services/api/bulkOutreach'
import { buttonClass, IconButton } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import type { Campaign } from './draft'
import { describeRecipient, fileRecipients, namesTruncatedText } from './recipients'
import { type BusinessChoice, TenantPicker } from './TenantPicker'

interface RecipientsCardProps {
  channel: OutreachChannel
  /**
   * Spread into TenantPicker as props, so a field added to this type reaches the picker without a
   * change here.
   */
  businesses: BusinessChoice
  /** Selected businesses that the channel reaches. */
  businessCount: number
  /**
   * Null when the campaign has no file, which hides the summary. The count below still passes it
   * to fileRecipients, which therefore has to accept null.
   */
  file: BulkRecipientParseResult | null
  /** As typed: the highest number of messages to send. */
  maxCount: string
  /**
   * Worked out by the parent. The field stays editable meanwhile, so maxCount may hold a text that
   * is no valid number.
   */
  maxCountError?: string
  /** Must be a stable function: otherwise each typed letter of the message renders this card. */
  onChange: (changes: Partial<Campaign>) => void
}

/** `memo` saves the render for each typed letter of the message. */
export const RecipientsCard = memo((props: RecipientsCardProps) => {
  // `memo` compares props by identity. Besides onChange, businesses and file must therefore stay
  // the same objects while their content is unchanged, or the saving is lost.
  const { channel, businesses, businessCount, file, maxCount, maxCountError, onChange } = props
  return (
    <Panel title="Alıcılar">
      <div className="space-y-4">
        <TenantPicker channel={channel} count={businessCount} {...businesses} />
        <FileUpload channel={channel} onFile={uploaded => onChange({ file: uploaded })} />
        {file && <FileSummary file={file} channel={channel} onRemove={() => onChange({ file: null })} />}
        <p>
          Seçili işletme: <strong>{businessCount}</strong> · Dosyadan:{' '}
          <strong>{fileRecipients(file, channel).length}</strong>{' '}
          <span className="text-faint text-sm">
            (tekrarlayan ve engel listesindeki hedefler gönderimde otomatik atlanır)
          </span>
        </p>
        <FormField label="Maksimum Gönderim (opsiyonel)" error={maxCountError} className="max-w-72">
          <TextInput
            inputMode="numeric"
            placeholder="Tümü"
            value={maxCount}
            onChange={event => onChange({ maxCount: event.target.value })}
          />
        </FormField>
      </div>
    </Panel>
  )
})

interface FileUploadProps {
  channel: OutreachChannel
  /**
   * Gets the parse result, not the file itself. The campaign holds a single file, so a new upload
   * replaces the former one.
   */
  onFile: (file: BulkRecipientParseResult) => void
}

/**
 * The input sits inside the label, which makes the styled label act as the button. It is disabled
 * while a file is being parsed, so that two uploads can't run at once and finish in the wrong
 * order.
 */
function FileUpload({ channel, onFile }: FileUploadProps) {
  const parse = useWrite({
    // The result is handed straight to the parent through onDone and lives in the campaign, so no
    // query is named as changed.
    send: (file: File) => bulkOutreachApi.parse(file),
    changes: [],
    // Names only what the channel can use: a file with 120 numbers and 80 e-mail addresses reports
    // 120 for SMS and 80 for e-mail.
    done: ({ withPhone, withEmail }) =>
      channel === 'sms' ? `${withPhone} numara tespit edildi` : `${withEmail} e-posta tespit edildi`,
    failed: 'Dosya ayrıştırılamadı',
    onDone: onFile,
  })
  return (
    <div className="flex flex-wrap items-center gap-3">
      <h3 className="font-medium">Dosyadan alıcı ekle</h3>
      <label
        className={`${buttonClass({ look: 'secondary' })} cursor-pointer has-disabled:cursor-wait has-disabled:opacity-60 has-focus-visible:outline-2`}
      >
        {parse.isPending ? <Spinner size="sm" /> : <Upload size={16} aria-hidden />}
        CSV / Excel Yükle
        <FileInput
          accept=".csv,.xlsx,.xls,.txt"
          disabled={parse.isPending}
          onChoose={([file]) => file && parse.run(file)}
        />
      </label>
    </div>
  )
}

/**
 * Upper limit of the sample lines, which are taken from the start of the list. A file with two
 * recipients simply shows two.
 */
const EXAMPLES = 3

interface FileSummaryProps {
  file: BulkRecipientParseResult
  channel: OutreachChannel
  onRemove: () => void
}

/**
 * The heading counts numbers and e-mail addresses alike, whatever the channel. The line on what
 * can be sent goes by the channel, so it may be lower than the total.
 */
function FileSummary({ file, channel, onRemove }: FileSummaryProps) {
  const { withPhone, withEmail, total, truncated, namesTruncated, recipients } = file
  // Pairs of label and detected column. A pair without a column is skipped when rendering, and the
  // labels double as React keys, so they must differ.
  const columns = [
    ['Telefon kolonu', file.detectedPhoneCol],
    ['E-posta kolonu', file.detectedEmailCol],
    ['İsim kolonu', file.detectedNameCol],
  ]
  // Separate from truncated, which is about the list being cut at its limit. Both notes can show
  // together, and a falsy text hides this one.
  const cut = namesTruncatedText(namesTruncated)
  return (
    <section aria-label="Dosya özeti" className="space-y-1 rounded-md bg-sunken px-4 py-3 text-sm">
      <div className="flex items-center justify-between gap-3 font-medium">
        {withPhone} numara / {withEmail} e-posta · toplam {total} alıcı
        <IconButton icon={X} label="Dosyayı kaldır" onClick={onRemove} />
      </div>
      <p className="flex flex-wrap gap-x-4 text-muted">
        {columns.map(([label, column]) => column && <span key={label}>{`${label}: ${column}`}</span>)}
      </p>
      {truncated && <p className="text-amber-ink">Üst sınıra ulaşıldı, liste kırpıldı.</p>}
      {cut && <p className="text-amber-ink">{cut}</p>}
      <p>Bu kanalda gönderilebilir: {fileRecipients(file, channel).length}</p>
      <p className="text-faint">Örnek:</p>
      <ul className="text-muted">
        {recipients.slice(0, EXAMPLES).map((recipient, index) => (
          <li key={index}>{describeRecipient(recipient, channel)}</li>
        ))}
      </ul>
    </section>
  )
}
