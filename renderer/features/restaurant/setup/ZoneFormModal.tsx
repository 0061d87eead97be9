/*
 * Supplies the fields and the request for creating or editing a zone, while FloorFormModal runs
 * the form and the write. The brand field exists only if brands are passed in, and a brand is sent
 * only if the user changed it.
 */
import { type RestoZone, restoZonesApi } from '@/services/api/restoTables'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import type { RestoBrand } from '@/utils/brands'
import { isInUse } from '../floor'
import { ActivityField } from './ActivityField'
import { FloorFormModal } from './FloorFormModal'
import { brandLabel } from './floorPlan'

interface ZoneFormModalProps {
  /** Undefined for a new record. */
  zone?: RestoZone
  /** Undefined where the business has a single brand. */
  brands?: readonly RestoBrand[]
  onClose: () => void
}

export function ZoneFormModal({ zone, brands, onClose }: ZoneFormModalProps) {
  // The brand before editing, with '' for none, as a select holds text. It is the starting value,
  // the measure of whether the brand changed, and the reason an inactive brand may stay in the
  // options.
  const ownBrandId = zone?.brandId ?? ''
  // A new zone starts active and not as a courier zone. For an existing one, a missing
  // isCourierZone counts as false, so the checkbox always has a definite value.
  const initialValues = {
    name: zone?.name ?? '',
    description: zone?.description ?? '',
    displayOrder: String(zone?.displayOrder ?? 0),
    isActive: !zone || isInUse(zone),
    isCourierZone: zone?.isCourierZone === true,
    brandId: ownBrandId,
  }
  const send = (
    { isActive, description, displayOrder, brandId, ...fields }: typeof initialValues,
    idempotencyKey: string,
  ) => {
    // With own brand 'a', leaving it sends undefined, choosing 'b' sends 'b', and choosing "Marka
    // yok" gives '' and sends null. A new zone without a brand compares '' with '' and sends
    // undefined. An emptied order becomes 0.
    const data = {
      ...fields,
      description: description || undefined,
      displayOrder: Number(displayOrder),
      // Undefined keeps the zone's brand, null removes it.
      brandId: brands && brandId !== ownBrandId ? brandId || null : undefined,
    }
    // isActive goes only with an update, because a new zone's form has no field for it. The
    // idempotency key goes only with a create.
    return zone ? restoZonesApi.update(zone.id, { ...data, isActive }) : restoZonesApi.create(data, idempotencyKey)
  }
  // Inactive brands are left out of the options, except the zone's own. Without that exception the
  // select would hold a value that matches none of its options.
  return (
    <FloorFormModal
      what="Bölge"
      isNew={!zone}
      initialValues={initialValues}
      send={(values, { idempotencyKey }) => send(values, idempotencyKey)}
      onClose={onClose}
    >
      {form => (
        <>
          <FormField label="Bölge Adı" required>
            <TextInput placeholder="örn: Bahçe, Teras, Salon" {...form.field('name')} />
          </FormField>
          <FormField label="Açıklama">
            <TextArea rows={3} placeholder="İsteğe bağlı açıklama" {...form.field('description')} />
          </FormField>
          <FormField label="Sıralama">
            <TextInput type="number" min={0} {...form.field('displayOrder')} />
          </FormField>
          {brands && (
            <FormField label="Marka" hint="Bu bölgedeki masaların QR menüsünde ve mutfak ekranında marka adı görünür.">
              <SelectInput
                placeholder="Marka yok"
                options={brands
                  .filter(({ id, isActive }) => isActive || id === ownBrandId)
                  .map(brand => ({ value: brand.id, label: brandLabel(brand) }))}
                {...form.field('brandId')}
              />
            </FormField>
          )}
          <Checkbox
            checked={form.values.isCourierZone}
            onChange={form.handleChange('isCourierZone')}
            hint="Bu bölgedeki masalara girilen sipariş mutfağa gönderilince otomatik olarak kurye listesine de düşer; kurye atanabilir ve teslimat takip edilebilir."
          >
            Bu bölge kurye/paket bölgesidir
          </Checkbox>
          {zone && <ActivityField what="Bölge" {...form.control('isActive')} />}
        </>
      )}
    </FloorFormModal>
  )
}
