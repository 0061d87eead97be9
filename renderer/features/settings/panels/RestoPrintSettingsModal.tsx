/*
 * Lets the owner edit the alarm's ring time and the look of receipts. EditedRecord loads the
 * stored settings and hands them to the form, which edits a draft of texts and turns it back into
 * settings on submit. The title, the "unsaved" state and the preview are worked out again from the
 * draft at each render, so no second copy of them can go stale. Other users see the same form,
 * locked.
 */
import {
  clampReceiptFontSize,
  DEFAULT_RECEIPT_FONT_SIZE_PX,
  MAX_RECEIPT_FONT_SIZE_PX,
  MIN_RECEIPT_FONT_SIZE_PX,
  RECEIPT_FONT_FAMILIES,
} from '@bridge/receiptPage'
import type { ReactNode } from 'react'
import {
  clampAlarmRingSeconds,
  DEFAULT_ALARM_RING_SECONDS,
  MAX_ALARM_RING_SECONDS,
  MIN_ALARM_RING_SECONDS,
} from '@/alerts/sound/alarmState'
import { type RestoOrderSettings, restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { useAuthStore, useIsOwner } from '@/services/session'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { LengthCounter } from '@/ui/LengthCounter'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { SwitchRow } from '@/ui/SwitchRow'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { firstReceiptTitle, RECEIPT_TITLE_MAX_LENGTH } from '@/utils/receiptTitles'
import { sanitizeSingleLine } from '@/utils/text'
import { fallbackReceiptTitle, isSameRestoPrint, toRestoPrintDraft, toRestoPrintSettings } from './restoPrint'
import { UnsavedNote } from './UnsavedNote'
import { useRestoSettingsWrite } from './useRestoSettingsWrite'

/**
 * Shared by the loading wrapper and the form's dialog, so the heading stays the same when one
 * takes the place of the other.
 */
const TITLE = 'Zil Süresi ve Fiş Yazı Tipi'

/** How long orders ring and how receipts look, on all computers of the business. */
export function RestoPrintSettingsModal({ onClose }: { onClose: () => void }) {
  // The form is a component of its own because its useForm takes the initial values from the
  // record, which is there only once the query has answered.
  return (
    <EditedRecord query={restoOrderSettingsQuery()} title={TITLE} errorText="Ayarlar yüklenemedi." onClose={onClose}>
      {stored => <RestoPrintForm stored={stored} onClose={onClose} />}
    </EditedRecord>
  )
}

/**
 * The keys of the font table are the values that get saved, and the labels are the ones that the
 * settings card shows too. Built once, since the table doesn't depend on the record.
 */
const FONTS = Object.entries(RECEIPT_FONT_FAMILIES).map(([value, { label }]) => ({ value, label }))
/**
 * Shared by the hints of both number fields. For example, 2 typed as the ring time becomes 5, and
 * "abc" becomes the default of 60.
 */
const CORRECTION = 'Aralık dışı bir değer alandan çıkınca en yakın sınıra, boş/geçersiz bir değer varsayılana çekilir.'

/**
 * Holds the draft. What the user types stays as typed until the field is left;
 * toRestoPrintSettings cleans the draft again on submit, so saving doesn't depend on a blur having
 * happened first.
 */
function RestoPrintForm({ stored, onClose }: { stored: RestoOrderSettings; onClose: () => void }) {
  // Has to reach three places: the fieldset, the submit button and the summary line. The switch
  // row also gets it directly.
  const canEdit = useIsOwner()
  const tenantName = useAuthStore(({ tenant }) => tenant?.name)
  const save = useRestoSettingsWrite({
    done: 'Sipariş ve yazdırma ayarları kaydedildi.',
    failed: 'Ayarlar kaydedilirken hata oluştu',
  })
  // Absent or invalid stored values are already replaced by defaults in this draft, so the fields
  // start with something that can be saved.
  const form = useForm({
    initialValues: toRestoPrintDraft(stored),
    onSubmit: draft => save.run(toRestoPrintSettings(draft)),
  })
  const { values, setValue } = form
  // Counts the cleaned title, as it would be saved: "Ihlamur  Moda" with two spaces counts as 12
  // characters, not 13. A blank title is cleaned to null and counts as 0.
  const titleLength = sanitizeSingleLine(values.title)?.length ?? 0
  // A title of exactly the maximum length is still accepted. A longer one isn't cut; it blocks
  // saving until the user shortens it.
  const isTitleTooLong = titleLength > RECEIPT_TITLE_MAX_LENGTH
  // Both sides pass through the same cleaning, so a different spelling of the same value is no
  // change: 17.5 typed over a stored font size of 18 still means 18.
  const hasChanges = !isSameRestoPrint(values, toRestoPrintDraft(stored))
  // What receipts would show if the field were emptied. While a title of the business's own is
  // stored, this is the business name and not the server's effective title. It is undefined if no
  // usable name is known.
  const fallbackTitle = fallbackReceiptTitle(stored, tenantName)
  /** A number that is corrected when the user leaves its field. */
  const number = (name: 'ringSeconds' | 'fontSizePx', clamp: (typed: string) => number) => ({
    type: 'number',
    ...form.field(name),
    // Must follow the spread, or an onBlur among the field's props would replace it. The clamp
    // returns a number, but the draft holds texts, hence String.
    onBlur: () => setValue(name, String(clamp(values[name]))),
  })
  // noValidate matters: the ring time has a step of 5 counted from its minimum, so the browser's
  // own check would refuse 18, which clampAlarmRingSeconds accepts. The min, max and step
  // attributes thus only guide the input's arrows.
  return (
    <RecordDialog
      title={TITLE}
      size="3xl"
      cancelLabel="Kapat"
      canSubmit={canEdit && !isTitleTooLong}
      hasChanges={hasChanges}
      summary={
        canEdit ? (
          hasChanges &&
          (isTitleTooLong ? <p className="text-right text-red-ink">Fiş başlığını kısaltın</p> : <UnsavedNote />)
        ) : (
          <p className="text-faint">Bu ayarları yalnızca işletme sahibi değiştirebilir.</p>
        )
      }
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <p className="mb-4 text-muted">
        Sipariş zilinin ne kadar çalacağını, fişin başlığını ve yazı tipini buradan ayarlayın. Ayarlar tüm cihazlarda
        geçerlidir.
      </p>
      <fieldset disabled={!canEdit} className="grid gap-5 cw-sm:grid-cols-2">
        <div className="cw-sm:col-span-2">
          <FormField
            label="Fiş başlığı (işletme adı)"
            action={
              <span aria-live="polite">
                <LengthCounter length={titleLength} max={RECEIPT_TITLE_MAX_LENGTH} />
              </span>
            }
            error={isTitleTooLong ? `Fiş başlığı en fazla ${RECEIPT_TITLE_MAX_LENGTH} karakter olabilir.` : undefined}
            hint={<TitleHelp fallbackTitle={fallbackTitle} />}
          >
            <TextInput
              autoComplete="off"
              spellCheck={false}
              placeholder={fallbackTitle ?? 'İşletme adınız'}
              {...form.field('title')}
              onBlur={() => setValue('title', sanitizeSingleLine(values.title) ?? '')}
            />
          </FormField>
          <ReceiptPreview title={firstReceiptTitle(values.title, fallbackTitle) ?? 'FIS'} />
        </div>
        <FormField
          label="Zil çalma süresi (saniye)"
          hint={`Yeni sipariş / garson çağrısı alarmı susturulmazsa bu süre sonunda kendiliğinden susar. ${MIN_ALARM_RING_SECONDS}–${MAX_ALARM_RING_SECONDS} saniye arası, varsayılan ${DEFAULT_ALARM_RING_SECONDS} saniyedir. ${CORRECTION}`}
        >
          <TextInput
            min={MIN_ALARM_RING_SECONDS}
            max={MAX_ALARM_RING_SECONDS}
            step={5}
            {...number('ringSeconds', clampAlarmRingSeconds)}
          />
        </FormField>
        <FormField
          label="Fiş yazı tipi"
          hint="Fişin yazı tipi. Yalnızca HTML çıktısı üreten yazdırma yolunda geçerlidir; ham ESC/POS modunda yazıcının kendi fontu kullanılır."
        >
          <SelectInput options={FONTS} {...form.field('fontFamily')} />
        </FormField>
        <FormField
          label="Fiş yazı boyutu (px)"
          hint={`Fiş gövdesinin yazı boyutu. Başlık ve toplam satırları buna orantılı büyür. ${MIN_RECEIPT_FONT_SIZE_PX}–${MAX_RECEIPT_FONT_SIZE_PX} px arası, varsayılan ${DEFAULT_RECEIPT_FONT_SIZE_PX} px'dir. ${CORRECTION}`}
        >
          <TextInput
            min={MIN_RECEIPT_FONT_SIZE_PX}
            max={MAX_RECEIPT_FONT_SIZE_PX}
            {...number('fontSizePx', clampReceiptFontSize)}
          />
        </FormField>
        <SwitchRow
          title="Fiş kalın yazı"
          description="Açıkken fiş gövdesi kalın basılır (soluk yazan termal yazıcılarda okunurluğu artırır). Başlık ve toplam satırları zaten kalındır."
          value={values.isBold}
          disabled={!canEdit}
          onToggle={() => setValue('isBold', !values.isBold)}
        />
      </fieldset>
    </RecordDialog>
  )
}

/**
 * The sentence has to read well both ways: with a fallback, a colon and the name come before the
 * full stop; without one, the full stop follows directly.
 */
const TitleHelp = ({ fallbackTitle }: { fallbackTitle: string | undefined }): ReactNode => (
  <>
    Müşteri ve kasa fişlerinin en üstünde büyük punto basılan başlık. Boş bırakırsanız işletme adınız kullanılır
    {fallbackTitle && (
      <>
        : <strong>{fallbackTitle}</strong>
      </>
    )}
    . Mutfak ve kurye fişlerinin başlığı değişmez.
  </>
)

/**
 * Expects a title that is already resolved: the caller passes the typed one, else the fallback,
 * else "FIS". The receipt number is a fixed sample and the date is today's in local time. A long
 * title without spaces wraps instead of widening the figure.
 */
const ReceiptPreview = ({ title }: { title: string }) => (
  <figure
    aria-label="Fiş başlığı önizlemesi"
    className="mx-auto mt-4 max-w-72 rounded-md border border-line-strong border-dashed bg-surface p-4 font-mono"
  >
    <p className="border-ink border-b-2 pb-2 text-center font-bold text-lg wrap-anywhere">{title}</p>
    <p className="mt-2 text-faint text-xs">
      Fis No: POS-0001
      <br />
      Tarih: {formatIsoDateDotted(toLocalIsoDate(new Date()))}
    </p>
  </figure>
)
