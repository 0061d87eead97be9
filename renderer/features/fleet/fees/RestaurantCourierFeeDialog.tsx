/*
 * Edits what a restaurant pays for courier deliveries: a base fee, an active flag and a list of
 * distance tiers. `feeFormOf` turns the stored fee into form values, the rows replace the tier
 * list on each change, and `feeRequest` turns the result back into the input for the API. The rule
 * that at most one tier may lack an upper limit is checked while typing, and the other rules of
 * `feeRefusal` when the form is submitted.
 */
import { Plus, Trash2 } from 'lucide-react'
import { fleetApi, type RestaurantCourierFee } from '@/services/api/fleet'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { bringIntoView } from '@/ui/intoView'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { addTier, type FeeForm, feeFormOf, feeRefusal, feeRequest, hasTwoOpenTiers, type TypedTier } from './feeTiers'

interface RestaurantCourierFeeDialogProps {
  fee: RestaurantCourierFee
  onClose: () => void
}

export function RestaurantCourierFeeDialog({ fee, onClose }: RestaurantCourierFeeDialogProps) {
  const save = useWrite({
    // An upsert by restaurant, so the same call serves a restaurant that has no fee settings yet.
    send: (values: FeeForm) => fleetApi.upsertRestaurantFee(fee.tenantId, feeRequest(values)),
    changes: ['businesses'],
    done: 'Kurye ücreti kaydedildi',
    failed: 'Kaydedilirken hata oluştu',
    onClose,
  })
  const form = useForm({
    initialValues: feeFormOf(fee),
    rowNames: { tiers: 'upToKm' },
    units: ['tiers'],
    refuse: feeRefusal,
    onSubmit: save.run,
  })
  const { tiers, isActive } = form.values
  // Takes the whole new array. The rows below are found by object identity, so two rows with equal
  // values are still told apart, and a changed tier must be a new object that keeps its `key`, or
  // React would remount the row and the input would lose the focus.
  const setTiers = (changed: TypedTier[]) => form.setValue('tiers', changed)
  // Computed on each render, so that the warning appears and saving is blocked at once. With tiers
  // up to 3 km and without limit, adding a row gives a second tier without limit: the form can't
  // be saved until one of the two gets a distance.
  const isAmbiguous = hasTwoOpenTiers(form.values)
  return (
    <RecordDialog
      title={`Kurye Ücreti — ${fee.tenantName || '—'}`}
      size="xl"
      form={form}
      save={save}
      canSubmit={!isAmbiguous}
      onClose={onClose}
    >
      <div className="space-y-6">
        <div className="grid grid-cols-2 items-start gap-4">
          <FormField label="Taban Ücret (₺) *" hint="Hiçbir mesafe kademesine düşmeyen siparişlerde uygulanır.">
            <MoneyInput {...form.control('baseFee')} />
          </FormField>
          <fieldset>
            <legend className="mb-2 font-medium text-sm">Durum</legend>
            <Checkbox
              hint="Pasifse bu restoran için ücret ayarı devre dışı kalır."
              checked={isActive}
              onChange={form.handleChange('isActive')}
            >
              Aktif
            </Checkbox>
          </fieldset>
        </div>
        <section className="space-y-3">
          <div className="flex items-center gap-2">
            <h3 className="mr-auto font-semibold">Mesafe Kademeleri</h3>
            <Button look="secondary" size="sm" icon={Plus} onClick={() => setTiers(addTier(tiers))}>
              Kademe Ekle
            </Button>
          </div>
          {tiers.length === 0 && <p className="text-faint">Kademe yok. Tüm siparişlere taban ücret uygulanır.</p>}
          {tiers.map(tier => (
            <FeeTierRow
              key={tier.key}
              tier={tier}
              onChange={changed => setTiers(tiers.map(other => (other === tier ? { ...tier, ...changed } : other)))}
              onRemove={() => setTiers(tiers.filter(other => other !== tier))}
            />
          ))}
          {isAmbiguous && (
            <p ref={bringIntoView} role="alert" className="text-red-ink text-sm">
              En fazla bir tane "ve üzeri" (üst sınırsız) kademe olabilir.
            </p>
          )}
        </section>
      </div>
    </RecordDialog>
  )
}

interface FeeTierRowProps {
  tier: TypedTier
  /**
   * Takes just the changed fields, which the dialog merges over the tier. The other fields and the
   * `key` stay as they were.
   */
  onChange: (change: Partial<TypedTier>) => void
  onRemove: () => void
}

/**
 * An emptied distance is null and means that the tier has no limit, so the text beside it changes
 * from, say, "≤ 3 km" to "ve üzeri". An emptied fee is null too, but `feeRefusal` rejects that.
 */
const FeeTierRow = ({ tier: { upToKm, fee }, onChange, onRemove }: FeeTierRowProps) => (
  <div className="flex items-end gap-3">
    <FormField label="km'ye kadar" className="flex-1">
      <MoneyInput
        decimals={1}
        placeholder="Boş = ve üzeri"
        value={upToKm}
        onValueChange={km => onChange({ upToKm: km })}
      />
    </FormField>
    <FormField label="Ücret (₺)" className="flex-1">
      <MoneyInput placeholder="0,00" value={fee} onValueChange={amount => onChange({ fee: amount })} />
    </FormField>
    <span className="w-20 pb-2 text-muted text-sm tabular-nums">{upToKm === null ? 've üzeri' : `≤ ${upToKm} km`}</span>
    <IconButton icon={Trash2} label="Kademeyi sil" className="mb-1" onClick={onRemove} />
  </div>
)
