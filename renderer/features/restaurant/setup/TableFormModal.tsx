/*
 * Supplies the fields and the request for creating or editing a table, while FloorFormModal runs
 * the form and the write. Numbers are kept as text while the user types and are converted only on
 * sending.
 */
import { type RestoTable, type RestoZone, restoTablesApi } from '@/services/api/restoTables'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { isInUse } from '../floor'
import { ActivityField } from './ActivityField'
import { FloorFormModal } from './FloorFormModal'

interface TableFormModalProps {
  /** Undefined for a new record. */
  table?: RestoTable
  /**
   * May include zones out of use, which are filtered below.
   */
  zones: readonly RestoZone[]
  onClose: () => void
}

export function TableFormModal({ table, zones, onClose }: TableFormModalProps) {
  // A table of a zone that is out of use may stay there.
  const choices = zones.filter(zone => isInUse(zone) || zone.id === table?.zoneId)
  // A new table starts in the first zone in use, or with '' if there is none, when the placeholder
  // asks for a zone first. A capacity of null or undefined becomes '', so the input is empty
  // rather than showing the word.
  const initialValues = {
    zoneId: table?.zoneId ?? choices[0]?.id ?? '',
    name: table?.name ?? '',
    capacity: String(table?.capacity ?? ''),
    displayOrder: String(table?.displayOrder ?? 0),
    isActive: !table || isInUse(table),
  }
  // Text '4' becomes 4. An empty capacity has to be caught first, because Number('') is 0 and
  // would be sent as a real capacity. An empty order does become 0, the same as its default.
  const send = ({ isActive, capacity, displayOrder, ...fields }: typeof initialValues, idempotencyKey: string) => {
    const data = {
      ...fields,
      capacity: capacity ? Number(capacity) : undefined,
      displayOrder: Number(displayOrder),
    }
    // Only an update sends isActive, as the field for it is shown only for an existing table. Only
    // a create sends the idempotency key.
    return table ? restoTablesApi.update(table.id, { ...data, isActive }) : restoTablesApi.create(data, idempotencyKey)
  }
  return (
    <FloorFormModal
      what="Masa"
      isNew={!table}
      initialValues={initialValues}
      send={(values, { idempotencyKey }) => send(values, idempotencyKey)}
      onClose={onClose}
    >
      {form => (
        <>
          <FormField label="Bölge" required>
            <SelectInput
              placeholder={choices.length > 0 ? 'Bölge seçin' : 'Önce bir bölge ekleyin'}
              options={choices.map(({ id, name }) => ({ value: id, label: name }))}
              {...form.field('zoneId')}
            />
          </FormField>
          <FormField label="Masa Adı" required>
            <TextInput placeholder="örn: Masa 1, VIP 1" data-first-field {...form.field('name')} />
          </FormField>
          <FormField label="Kapasite">
            <TextInput type="number" min={1} placeholder="Kişi sayısı" {...form.field('capacity')} />
          </FormField>
          <FormField label="Sıralama">
            <TextInput type="number" min={0} {...form.field('displayOrder')} />
          </FormField>
          {table && <ActivityField what="Masa" {...form.control('isActive')} />}
        </>
      )}
    </FloorFormModal>
  )
}
