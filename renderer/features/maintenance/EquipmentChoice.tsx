/*
 * A required field for finding and choosing a piece of equipment, which hands the parent the whole
 * record and not just its id.
 */
import { type Equipment, equipmentSource } from '@/services/api/maintenance'
import { ChoiceField } from '@/ui/ChoiceField'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { joined } from '@/utils/text'

const toOption = ({ id, name, customerName, location }: Equipment) => ({
  value: id,
  label: name,
  subLabel: joined(' • ', customerName, location),
})

interface EquipmentChoiceProps {
  chosen: Pick<Equipment, 'id' | 'name'> | undefined
  onChoose: (equipment: Equipment) => void
}

/**
 * An empty id stands for no choice yet. A change that comes without a record is ignored, so
 * onChoose always receives equipment.
 */
export const EquipmentChoice = ({ chosen, onChoose }: EquipmentChoiceProps) => (
  <ChoiceField
    label="Ekipman"
    required
    placeholder="Ekipman ara ve seç"
    emptyMessage="Ekipman bulunamadı"
    choice={useRecordSearch(equipmentSource, chosen?.id ?? '', toOption)}
    ownName={chosen?.name}
    onChange={(_, equipment) => equipment && onChoose(equipment)}
  />
)
