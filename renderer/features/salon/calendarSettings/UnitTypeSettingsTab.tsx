/*
 * Edits the booking rules of each unit type, one card per type, and saves them together.
 * `useListDraft` holds the edits: a card reports only the fields that changed, `settings.change`
 * merges them into the row, and the edited rows come back through `settings.query`. `SaveButton`
 * gets the same draft and so works on all cards at once.
 */
import { type UnitTypeSetting, unitTypeSettingsApi, unitTypeSettingsQuery } from '@/services/api/calendarSettings'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { MoneyInput } from '@/ui/MoneyInput'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { withSelectedOption } from '@/utils/lists'
import { SaveButton } from './SaveButton'
import { useListDraft } from './useListDraft'

/**
 * The values are strings because a select reports its choice as text; `TypeCard` converts in both
 * directions.
 */
const SLOT_INTERVAL_OPTIONS = [15, 30, 45, 60, 90, 120].map(minutes => ({
  value: String(minutes),
  label: `${minutes} dakika`,
}))

export function UnitTypeSettingsTab() {
  const settings = useListDraft({
    list: unitTypeSettingsQuery(),
    // The unit type identifies a row in the draft, so it must be unique in the list.
    keyOf: ({ unitType }) => unitType,
    // The display name is taken out of each row and the rest is sent, including types that weren't
    // edited, because the update takes the whole list.
    send: types => unitTypeSettingsApi.updateAll(types.map(({ unitTypeName, ...rules }) => rules)),
    changes: ['settings'],
  })
  return (
    <Panel
      title="Birim Türü Ayarları"
      note="Her birim türü için randevu aralıklarını ve rezervasyon kurallarını ayarlayın"
      actions={<SaveButton draft={settings} />}
    >
      <QueryView query={settings.query} loading={<LoadingState message="Yükleniyor..." />}>
        {types => (
          <ul className="card-grid">
            {types.map(type => (
              <TypeCard key={type.unitType} type={type} onChange={fields => settings.change(type, fields)} />
            ))}
          </ul>
        )}
      </QueryView>
    </Panel>
  )
}

interface TypeCardProps {
  type: UnitTypeSetting
  /**
   * Takes only the changed fields; the tab adds the row they belong to.
   */
  onChange: (fields: Partial<UnitTypeSetting>) => void
}

const TypeCard = ({ type, onChange }: TypeCardProps) => {
  // Passed along with a label of its own, so that a stored interval outside the six options can
  // still be shown: 20 would read '20 dakika'. Choosing '45' reports the number 45.
  const interval = String(type.slotIntervalMinutes)
  return (
    <li className="space-y-4 rounded-md border border-line p-4">
      <h3 className="font-medium">{type.unitTypeName}</h3>
      <FormField label="Randevu Aralığı">
        <SelectInput
          options={withSelectedOption(SLOT_INTERVAL_OPTIONS, interval, `${interval} dakika`)}
          value={interval}
          onChange={({ target }) => onChange({ slotIntervalMinutes: Number(target.value) })}
        />
      </FormField>
      <FormField label="Min. Rezervasyon Süresi (dk)" hint="En az kaç dakika önceden rezervasyon yapılabilir">
        <MoneyInput
          decimals={0}
          value={type.minBookingLeadTimeMinutes}
          onValueChange={minutes => onChange({ minBookingLeadTimeMinutes: minutes })}
        />
      </FormField>
      <FormField label="Max. Rezervasyon Süresi (gün)" hint="En fazla kaç gün önceden rezervasyon yapılabilir">
        <MoneyInput
          decimals={0}
          value={type.maxBookingLeadTimeDays}
          onValueChange={days => onChange({ maxBookingLeadTimeDays: days })}
        />
      </FormField>
    </li>
  )
}
