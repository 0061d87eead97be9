/*
 * Edits the required attributes of one category and saves them together. The state holds just the
 * edits, as pairs of attribute id and entry; an attribute without an edit shows its saved entry.
 * To find out whether something has changed, entries are first turned into the values that a save
 * would send, and those are compared. Saving asks for confirmation if required attributes are
 * still empty, then fetches the attributes again and sends a value for each of them.
 */
import { useQueryClient } from '@tanstack/react-query'
import { CircleCheck, TriangleAlert } from 'lucide-react'
import { marketplaceApi } from '@/services/api/marketplace'
import type { CategoryAttribute, CategoryAttributes } from '@/services/api/marketplaceExport'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { isSame } from '@/utils/mergeEdits'
import { AttributeField } from './AttributeField'
import { type AttributeEntry, isFilled, savedEntry, toAttributeValue } from './attributeValues'
import { requiredAttributesQuery } from './categoryMappings'
import { StepFooter } from './StepFooter'
import type { StepProps } from './steps'
import { useStepEdits } from './useStepEdits'
import { useStepSave } from './useStepSave'

interface AttributeFormProps extends StepProps {
  categoryId: string
  data: CategoryAttributes
}

export function AttributeForm({ connectionId, categoryId, data, onGo }: AttributeFormProps) {
  const { marketplaceCategoryName, attributes } = data
  // Builds the values to send for the given attributes, taking each entry from `entryOf`. The same
  // function serves the comparisons, so two entries that would send the same value count as equal
  // even if they differ elsewhere.
  const valuesOf = (entryOf: (attribute: CategoryAttribute) => AttributeEntry, among = attributes) =>
    among.map(attribute => toAttributeValue(categoryId, attribute, entryOf(attribute)))
  // The callback tells whether an edit equals what is saved. `edited` holds the attribute with
  // that id, or nothing if the current data no longer has it, in which case two empty lists are
  // compared.
  const { edits, setEdits } = useStepEdits<[number, AttributeEntry]>(attributes, ([id, entry]) => {
    const edited = attributes.filter(({ attributeId }) => attributeId === id)
    return isSame(
      valuesOf(() => entry, edited),
      valuesOf(savedEntry, edited),
    )
  })
  // A new map in each render, so the `entries.set` in `onChange` changes this copy and not the
  // array in the state. The map also keeps one entry per attribute: a second change to attribute 7
  // replaces the first.
  const entries = new Map(edits)
  // Takes the edits first and gives back a lookup: the edit if there is one, else the saved entry.
  // The screen uses it with the current edits, and `send` with the edits it is handed and the
  // attributes it has just fetched.
  const entryIn = (edited: ReadonlyMap<number, AttributeEntry>) => (attribute: CategoryAttribute) =>
    edited.get(attribute.attributeId) ?? savedEntry(attribute)
  const entryOf = entryIn(entries)
  const missing = attributes.filter(attribute => attribute.required && !isFilled(attribute, entryOf(attribute))).length
  const queryClient = useQueryClient()
  const save = useStepSave<[number, AttributeEntry]>({
    what: 'Özellikler',
    async send(edited) {
      // All attributes are sent, and a colleague may have filled in others since.
      const now = await queryClient.fetchQuery(requiredAttributesQuery(connectionId, categoryId))
      // Attributes without an edit take their saved entry from `now`, not from the data on the
      // screen. If the user edited 7 and a colleague has filled in 8, the request has the user's
      // value for 7 and the colleague's for 8.
      return marketplaceApi.saveCategoryAttributeValues(
        connectionId,
        valuesOf(entryIn(new Map(edited)), now.attributes),
      )
    },
    onSaved: useUnsavedChanges(!isSame(valuesOf(entryOf), valuesOf(savedEntry)) && edits),
  })
  // Empty required attributes don't block a save, they just need a yes. If the user declines,
  // nothing is sent and the edits stay in the form.
  const askAndSave = () => {
    const question = `${missing} zorunlu özellik hâlâ boş. Yine de kaydedilsin mi? (Boş zorunlu özellikli ürünler aktarımda atlanır.)`
    if (missing > 0 && !window.confirm(question)) return
    save.run(edits)
  }
  return (
    <>
      {marketplaceCategoryName && (
        <p className="mb-4">
          Trendyol kategorisi: <strong>{marketplaceCategoryName}</strong> ·{' '}
          {missing > 0 ? (
            <span className="text-amber-ink">{missing} zorunlu özellik eksik</span>
          ) : (
            <span className="text-green-ink">tüm zorunlu özellikler dolu</span>
          )}
        </p>
      )}
      {attributes.length === 0 && <p className="py-8 text-center text-muted">Bu kategori için zorunlu özellik yok.</p>}
      <ul className="grid gap-3 cw-md:grid-cols-2">
        {attributes.map(attribute => (
          <AttributeBox
            key={attribute.attributeId}
            attribute={attribute}
            entry={entryOf(attribute)}
            onChange={entry => setEdits([...entries.set(attribute.attributeId, entry)])}
          />
        ))}
      </ul>
      <StepFooter
        onBack={() => onGo('category')}
        onNext={() => onGo('brand')}
        isSaving={save.isPending}
        canSave={attributes.length > 0}
        onSave={askAndSave}
      />
    </>
  )
}

interface AttributeBoxProps {
  attribute: CategoryAttribute
  entry: AttributeEntry
  onChange: (entry: AttributeEntry) => void
}

function AttributeBox({ attribute, entry, onChange }: AttributeBoxProps) {
  const { attributeName, required, allowMultiple } = attribute
  // An optional attribute can't be missing, and it gets no icon either, because `Mark` is drawn
  // for required ones alone.
  const isMissing = required && !isFilled(attribute, entry)
  const Mark = isMissing ? TriangleAlert : CircleCheck
  return (
    <li className={`rounded-md border p-3 ${isMissing ? 'border-amber-ink bg-amber-soft/40' : 'border-line'}`}>
      <fieldset>
        <legend className="float-left mb-2 flex w-full items-center gap-1 font-medium text-sm">
          {attributeName}
          {required && <span className="text-red-ink">*</span>}
          {allowMultiple && <span className="font-normal text-faint">(çoklu)</span>}
          {required && (
            <Mark size={16} aria-hidden className={`ml-auto ${isMissing ? 'text-amber-ink' : 'text-green-ink'}`} />
          )}
        </legend>
        <div className="clear-both space-y-2">
          <AttributeField attribute={attribute} entry={entry} onChange={onChange} />
        </div>
      </fieldset>
    </li>
  )
}
