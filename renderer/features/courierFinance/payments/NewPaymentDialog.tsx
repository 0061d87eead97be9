/*
 * Dialog for paying a courier's earnings of a period. The courier and both dates decide which
 * preview is shown; the preview and the fuel allowance lead to the amount owed, which the user may
 * replace by another. The form, the preview, the amounts and the saving all live in one hook, and
 * the code here only lays them out.
 */
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextArea } from '@/ui/TextInput'
import { formatTlAmount } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { useCourierChoice } from '../courierNames'
import { PayoutPreview } from './PayoutPreview'
import { usePayout } from './usePayout'

/**
 * Shown in place of the figures if the preview has loaded but counts no earnings.
 */
const NOTHING_EARNED = 'Bu dönem için ödenmemiş kazanç bulunamadı. Önce siparişleri "Teslim Edildi" durumuna geçirin.'
const AMOUNT_HINT =
  'Dönem için biriken net kazanç otomatik doldurulur. Kısmi ödeme yapmak için tutarı değiştirebilirsiniz.'

/** Pays a courier for the days that are chosen here. */
export function NewPaymentDialog({ onClose }: { onClose: () => void }) {
  // The message is for a failed save. A failed preview is reported by `PayoutPreview` with its own
  // text.
  const payout = usePayout({ failed: 'Ödeme oluşturulurken bir hata oluştu. Lütfen tekrar deneyin.', onClose })
  // `owed` is the automatic amount and `amount` the one in the field. The field's `value` stands
  // after the spread of `form.control`, so `amount` replaces the raw `payAmount`, which is
  // undefined until the user types. Moving it before the spread would lose the automatic amount.
  const { form, owed, amount, hasEarnings } = payout
  // The select names its change handler differently from the date inputs, so the two properties
  // are taken out here and not spread. The courier still goes through `periodField`, like both
  // dates.
  const { onValueChange: chooseCourier, value: courierId } = payout.periodField('courierId')
  // An emptied field is null and counts as 0. The fuel row is then `false`, which the preview
  // filters out. The net row shows `owed` and not the preview's own net payment, and it must stay
  // last, as the last row is styled as the sum.
  const fuel = form.values.fuelAllowance ?? 0
  return (
    <RecordDialog
      isFinal
      title="Ödeme Oluştur"
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={payout.save}
      canSubmit={payout.canPay}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Kurye" required>
          <SearchableSelect
            {...useCourierChoice(courierId)}
            required
            placeholder="Kurye seçin..."
            emptyMessage="Kurye bulunamadı"
            onChange={chooseCourier}
          />
        </FormField>
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Dönem Başlangıç" required>
            <DateInput {...payout.periodField('periodStart')} />
          </FormField>
          <FormField label="Dönem Bitiş" required>
            <DateInput {...payout.periodField('periodEnd')} />
          </FormField>
        </div>
        <FormField label="Yakıt Hakkı (TL)">
          <MoneyInput {...form.control('fuelAllowance')} />
        </FormField>
        {payout.hasPeriod && (
          <PayoutPreview
            preview={payout.preview}
            loadingText="Hesaplanıyor..."
            emptyText={NOTHING_EARNED}
            figures={({ totalDeliveries = 0, totalEarnings, totalDeductions }) => [
              ['Teslimat Sayısı', totalDeliveries],
              ['Toplam Kazanç', formatTlAmount(totalEarnings), 'text-green-ink'],
              ['Kesintiler', formatTlAmount(totalDeductions), 'text-red-ink'],
              fuel > 0 && ['Yakıt Hakkı', `+${formatTlAmount(fuel)}`, 'text-blue-ink'],
              ['Net Tutar', formatTlAmount(owed)],
            ]}
          />
        )}
        <FormField label={`Tutar (TL)${owed > 0 ? ` (Otomatik: ${formatNumber(owed, 2)})` : ''}`} hint={AMOUNT_HINT}>
          <MoneyInput
            {...form.control('payAmount')}
            value={amount}
            emptyWhenZero
            disabled={!hasEarnings}
            placeholder={hasEarnings ? 'Ödenecek tutar' : 'Önizleme bekleniyor...'}
          />
        </FormField>
        <FormField label="Not">
          <TextArea rows={3} placeholder="Ödeme ile ilgili not..." {...form.field('note')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
