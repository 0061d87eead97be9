/*
 * Creates or edits a delivery zone, with its boundary on a map beside the other fields. EditZone
 * reads an existing zone and passes it to ZoneDialog, which is used directly, without a zone, for
 * a new one. The drawn corners are kept in the same form state as the fields, so the checks and
 * the request see both. On submit, zoneRequest turns the values into a creation or a change, and
 * the save then picks the matching call.
 */
import {
  type DeliveryZone,
  deliveryZonesApi,
  deliveryZonesQuery,
  type ZoneChange,
  type ZoneInput,
} from '@/services/api/courierSettings'
import { Button } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { type GeoPoint, MIN_ZONE_VERTICES, NEW_ZONE_COLOR, parseZoneBoundary, zoneColor } from './boundary'
import { type DrawnZone, ZoneMap } from './ZoneMap'
import { lostParts, refuseZone, type ZoneForm, zoneForm, zoneRequest } from './zoneForm'

/**
 * Shared by the reading step and the dialog itself, so the title stays the same once the zone is
 * there.
 */
const EDIT_TITLE = 'Bölge Düzenle'

/** Reads the zone first: a colleague may have changed it since the list was read, even its boundary. */
export const EditZone = ({ id, ...props }: Omit<ZoneDialogProps, 'zone'> & { id: string }) => (
  <EditedRecord
    query={recordIn(deliveryZonesQuery(), id)}
    title={EDIT_TITLE}
    errorText="Bölge yüklenemedi."
    onClose={props.onClose}
  >
    {zone => <ZoneDialog zone={zone} {...props} />}
  </EditedRecord>
)

interface ZoneDialogProps {
  /** Undefined for a new record. */
  zone?: DeliveryZone
  /**
   * Must be the same array from render to render, because ZoneMap draws all its zones again for a
   * new one. It shouldn't contain the zone being edited.
   */
  others: readonly DrawnZone[]
  home?: GeoPoint
  onClose: () => void
}

export function ZoneDialog({ zone, others, home, onClose }: ZoneDialogProps) {
  // The clearMinOrderAmount key tells a change from a creation, and testing for it also narrows
  // the type for updateZone. Only a creation passes the idempotency key: sent twice, it could add
  // a second zone, whereas a repeated update sets the same values again.
  const save = useWrite({
    send: (data: ZoneInput | ZoneChange, { idempotencyKey }) =>
      zone && 'clearMinOrderAmount' in data
        ? deliveryZonesApi.updateZone(zone.id, data)
        : deliveryZonesApi.createZone(data, idempotencyKey),
    changes: ['settings'],
    failed: `Bölge ${zone ? 'güncellenirken' : 'eklenirken'} bir hata oluştu. Lütfen tekrar deneyin.`,
    onClose,
  })
  const form = useForm<ZoneForm>({
    initialValues: zoneForm(zone),
    units: ['corners'],
    refuse: refuseZone,
    // Asks before saving when lostParts has something to say about the stored boundary and the new
    // values. Undefined means that there is nothing to confirm.
    doubt(values) {
      const message = lostParts(zone, values)
      return message ? { title: 'Bölge sınırı', message, confirmText: 'Kaydet' } : undefined
    },
    // The second argument is true for a new zone. It has to agree with the test in the save, which
    // picks the call by the shape of the data.
    onSubmit: values => save.run(zoneRequest(values, !zone)),
  })
  const isNew = zone === undefined
  return (
    <RecordDialog
      title={isNew ? 'Bölge Ekle' : EDIT_TITLE}
      size="5xl"
      savingLabel={isNew ? 'Ekleniyor...' : 'Güncelleniyor...'}
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      {/* The dialog disables its fields while it sends, but not the map. */}
      <div inert={save.isPending} className="grid gap-6 cw-sm:grid-cols-[minmax(0,3fr)_minmax(0,2fr)]">
        <BoundaryEditor form={form} zone={zone} others={others} home={home} />
        <div className="space-y-4">
          <FormField label="Bölge Adı" required>
            <TextInput data-first-field placeholder="Kadıköy Merkez" {...form.field('name')} />
          </FormField>
          <FormField
            label="Ekstra Teslimat Ücreti (TL)"
            hint="Boş bırakılırsa işletme varsayılan teslimat ücreti uygulanır (Kurye ve Sipariş Ayarları). 0 yazarsanız bu bölgede teslimat ücretsiz olur — ikisi aynı şey değildir."
          >
            <MoneyInput placeholder="Boş = işletme varsayılanı" {...form.control('extraDeliveryFee')} />
          </FormField>
          <FormField
            label="Minimum Sepet Tutarı (TL)"
            hint="Bu bölgeye sipariş verebilmek için gereken en düşük sepet tutarı. Boş bırakılırsa işletme varsayılanı geçerlidir."
          >
            <MoneyInput placeholder="Boş = işletme varsayılanı" {...form.control('minOrderAmount')} />
          </FormField>
          <FormField
            label="Tahmini Teslimat Süresi (dk)"
            hint={`Müşteriye gösterilen ortalama teslimat süresi (dakika). ${isNew ? 'Boş bırakılırsa süre kaydedilmez.' : 'Boş bırakılırsa mevcut değer korunur (bu alan için temizleme bayrağı yoktur).'}`}
          >
            <MoneyInput decimals={0} placeholder="30" {...form.control('estimatedDeliveryTime')} />
          </FormField>
          <FormField
            label="Öncelik"
            hint="Bölgeler üst üste binebilir. Bir adres birden fazla bölgenin içindeyse önceliği en YÜKSEK (sayısı büyük) olan bölge kazanır ve ücret/limit/süre o bölgeden okunur. İç içe küçük bir bölgeye büyük bir öncelik sayısı verin."
          >
            <TextInput type="number" step={1} {...form.field('priority')} />
          </FormField>
        </div>
      </div>
    </RecordDialog>
  )
}

interface BoundaryEditorProps extends Omit<ZoneDialogProps, 'onClose'> {
  /**
   * Derives the form's type from the hook itself, with ZoneForm filled in.
   */
  form: ReturnType<typeof useForm<ZoneForm>>
}

/**
 * Takes the corners on the map from the form, and uses the stored zone only for its colour and for
 * the notice about several parts.
 */
function BoundaryEditor({ form, zone, others, home }: BoundaryEditorProps) {
  const { corners } = form.values
  // Parsed from the stored zone and not from the corners, so the notice about several parts stays
  // in view while the user redraws.
  const { rings, isSimplePolygon } = parseZoneBoundary(zone?.geoJson)
  // Both buttons and each change on the map go through here, so corners can't change without
  // setting isRedrawn. Nothing here resets that flag: removing a corner and putting it back still
  // counts as redrawn.
  const redraw = (changed: readonly GeoPoint[]) => {
    form.setValue('corners', changed)
    form.setValue('isRedrawn', true)
  }
  // No corners at all isn't unfinished, since a zone may be saved without a boundary. From one
  // corner up to one below the minimum, the hint under the map appears.
  const isUnfinished = corners.length > 0 && corners.length < MIN_ZONE_VERTICES
  // Undo drops the last corner of the list, so four become three. It doesn't take back a drag or
  // the deletion of a corner.
  return (
    <section className="space-y-2">
      <header className="flex flex-wrap items-center gap-2">
        <h3 className="mr-auto font-medium text-sm">Bölge Sınırı (harita)</h3>
        <Button look="secondary" size="sm" disabled={corners.length === 0} onClick={() => redraw(corners.slice(0, -1))}>
          Son Noktayı Geri Al
        </Button>
        <Button look="secondary" size="sm" disabled={corners.length === 0} onClick={() => redraw([])}>
          Poligonu Temizle
        </Button>
      </header>
      <ZoneMap
        zones={others}
        drawing={{ corners, color: zone ? zoneColor(zone.id) : NEW_ZONE_COLOR, onChange: redraw }}
        home={home}
        className="h-95"
      />
      <p className="text-faint text-sm">
        Haritaya tıklayarak köşe ekleyin, köşeleri sürükleyerek taşıyın, bir köşeye sağ tıklayarak silin. Poligon
        kaydedilirken otomatik olarak kapatılır. Soluk çizilen alanlar diğer bölgelerinizdir — üst üste binen kısımlarda
        önceliği yüksek bölge kazanır. <strong>{corners.length}</strong> köşe seçili
        {isUnfinished && <span className="text-amber-ink"> (en az {MIN_ZONE_VERTICES} köşe gerekir)</span>}.
      </p>
      {corners.length === 0 && (
        <Notice tone="amber">
          Sınır çizilmedi. Bu bölge kaydedilir ancak adres denetimine katılmaz ve bölgeye özel ücret/limit hiçbir
          siparişte uygulanmaz.
        </Notice>
      )}
      {rings.length > 0 && !isSimplePolygon && (
        <Notice tone="blue">
          Bu bölgenin kayıtlı sınırı birden fazla parçadan (veya delikli bir alandan) oluşuyor. Burada yalnızca ilk
          parça düzenlenir. Haritada düzenleme yapmazsanız sınır olduğu gibi korunur; düzenlerseniz kaydetmeden önce
          onayınız istenir ve sınır tek parçaya dönüştürülür (diğer parçalar silinir).
        </Notice>
      )}
    </section>
  )
}
