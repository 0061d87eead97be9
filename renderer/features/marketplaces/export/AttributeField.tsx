/*
 * Lets the user give one category attribute a value, either from the marketplace's list or as free
 * text. The outer component offers the choice between the two, and the inner one draws the control
 * that `controlOf` names for this attribute and entry. Neither keeps state: the entry comes from
 * the caller, and a change goes back through `onChange` as a whole new entry.
 */
import type { CategoryAttribute } from '@/services/api/marketplaceExport'
import { AttributeValueMode } from '@/services/enums/marketplaces'
import { Checkbox } from '@/ui/Checkbox'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { toggleChoice } from '@/utils/lists'
import { type AttributeEntry, controlOf } from './attributeValues'

interface AttributeFieldProps {
  attribute: CategoryAttribute
  entry: AttributeEntry
  onChange: (entry: AttributeEntry) => void
}

const MODES = [
  { mode: AttributeValueMode.Listed, label: 'Listeden seç' },
  { mode: AttributeValueMode.Custom, label: 'Serbest değer' },
]

/**
 * The radio buttons appear if free text is allowed and the list isn't empty, since otherwise there
 * is nothing to choose between. Switching the mode copies the rest of the entry, so the ids and
 * the typed text both stay in it and come back when the user switches again.
 */
export function AttributeField({ attribute, entry, onChange }: AttributeFieldProps) {
  const { attributeId, allowCustom, allowedValues = [] } = attribute
  return (
    <>
      {allowCustom && allowedValues.length > 0 && (
        <div className="flex flex-wrap gap-4 text-sm">
          {MODES.map(({ mode, label }) => (
            <label key={mode} className="flex items-center gap-2">
              <input
                type="radio"
                name={`mode-${attributeId}`}
                className="accent-accent"
                checked={entry.mode === mode}
                onChange={() => onChange({ ...entry, mode })}
              />
              {label}
            </label>
          ))}
        </div>
      )}
      <ValueField attribute={attribute} entry={entry} onChange={onChange} />
    </>
  )
}

function ValueField({ attribute, entry, onChange }: AttributeFieldProps) {
  const { attributeName, allowedValues = [] } = attribute
  // Replaces the chosen ids and leaves the mode and any typed text of the entry as they are.
  const choose = (valueIds: readonly number[]) => onChange({ ...entry, valueIds })
  switch (controlOf(attribute, entry)) {
    case 'text':
      return (
        <TextInput
          aria-label={attributeName}
          placeholder="Serbest değer girin…"
          value={entry.customValue}
          onChange={event => onChange({ ...entry, customValue: event.target.value })}
        />
      )
    case 'several':
      return (
        <div className="flex max-h-40 flex-wrap gap-x-4 gap-y-1 overflow-y-auto">
          {allowedValues.map(({ id, name }) => (
            <Checkbox
              key={id}
              checked={entry.valueIds.includes(id)}
              onChange={() => choose(toggleChoice(entry.valueIds, id))}
            >
              {name}
            </Checkbox>
          ))}
        </div>
      )
    case 'one':
      // The select works with text and the entry with numbers. An entry with `valueIds` [12]
      // selects '12', and picking '12' gives [12] again; the empty option gives [], and an empty
      // list shows the placeholder.
      return (
        <SelectInput
          aria-label={attributeName}
          placeholder="— Seçiniz —"
          options={allowedValues.map(({ id, name }) => ({ value: String(id), label: name }))}
          value={String(entry.valueIds[0] ?? '')}
          onChange={event => choose(event.target.value ? [Number(event.target.value)] : [])}
        />
      )
    case 'none':
      return <p className="text-faint text-sm">Bu özellik için seçilebilir değer yok.</p>
  }
}
