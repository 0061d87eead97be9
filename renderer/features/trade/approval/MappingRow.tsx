import { ArrowRight, X } from 'lucide-react'
import { AddNewButton } from '@/ui/AddNewButton'
import { IconButton } from '@/ui/Button'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import type { ApprovalFields } from './fields'
import { type FieldMapping, type FieldPair, withPair, withType } from './mappings'

interface MappingRowProps {
  mapping: FieldMapping
  fields: ApprovalFields
  onChange: (mapping: FieldMapping) => void
  onRemove: () => void
}

const asOptions = (names: readonly string[]) => names.map(name => ({ value: name, label: name }))
const TYPES = [
  { value: 'header', label: 'Header' },
  { value: 'lines', label: 'Lines' },
]

export function MappingRow({ mapping, fields, onChange, onRemove }: MappingRowProps) {
  const { lineFields = [] } = mapping
  return (
    <li className="rounded-md border border-line p-2">
      <div className="flex flex-wrap items-center gap-2">
        <PairFields
          pair={mapping}
          sources={[...asOptions(fields.header), { value: 'Lines', label: 'Lines (Satirlar)' }]}
          noSource="Kaynak Alan..."
          targetHint="Hedef alan"
          onChange={pair => onChange({ ...mapping, ...pair })}
        />
        <SelectInput
          aria-label="Tür"
          className="w-28!"
          options={TYPES}
          value={mapping.type}
          onChange={event => onChange(withType(mapping, event.target.value === 'lines' ? 'lines' : 'header'))}
        />
        <IconButton icon={X} label="Alanı sil" onClick={onRemove} />
      </div>
      {mapping.type === 'lines' && (
        <div className="mt-2 ml-6 space-y-2">
          <div className="flex items-center justify-between text-sm">
            Satir Alanlari:
            <AddNewButton label="Satir Alani" onClick={() => onChange(withPair(mapping))} />
          </div>
          {lineFields.map((pair, index) => (
            <div key={index} className="flex items-center gap-2">
              <PairFields
                pair={pair}
                sources={asOptions(fields.line)}
                noSource="Kaynak..."
                targetHint="Hedef"
                onChange={changed => onChange({ ...mapping, lineFields: lineFields.with(index, changed) })}
              />
              <IconButton
                key={lineFields.length}
                icon={X}
                label="Satır alanını sil"
                onClick={() => onChange({ ...mapping, lineFields: lineFields.toSpliced(index, 1) })}
              />
            </div>
          ))}
        </div>
      )}
    </li>
  )
}

interface PairFieldsProps {
  pair: FieldPair
  sources: { value: string; label: string }[]
  noSource: string
  targetHint: string
  onChange: (pair: FieldPair) => void
}

const PairFields = ({
  pair: { sourceField, targetField },
  sources,
  noSource,
  targetHint,
  onChange,
}: PairFieldsProps) => (
  <>
    <SelectInput
      aria-label="Kaynak alan"
      className="min-w-0 flex-1"
      placeholder={noSource}
      options={sources}
      value={sourceField}
      onChange={event => onChange({ sourceField: event.target.value, targetField })}
    />
    <ArrowRight size={16} aria-hidden className="shrink-0 text-faint" />
    <TextInput
      aria-label="Hedef alan"
      className="min-w-0 flex-1"
      placeholder={targetHint}
      value={targetField}
      onChange={event => onChange({ sourceField, targetField: event.target.value })}
    />
  </>
)
