import { fieldsOf, isRecord, parseJson, textOf } from '@/utils/foreignData'

/** A document's field that is sent to the approval system, and its name there. */
export interface FieldMapping {
  sourceField: string
  targetField: string
  type: 'header' | 'lines'
  /** Only for the type `lines`. */
  lineFields?: FieldPair[]
}

export interface FieldPair {
  sourceField: string
  targetField: string
}

const toPair = (value: unknown): FieldPair => {
  const { sourceField, targetField } = fieldsOf(value)
  return { sourceField: textOf(sourceField), targetField: textOf(targetField) }
}
const listOf = (value: unknown) => (Array.isArray(value) ? value : [])

/** Empty for an unreadable text. */
export const parseMappings = (text: string | null | undefined): FieldMapping[] =>
  listOf(parseJson(text ?? '')).map(value =>
    isRecord(value) && value.type === 'lines'
      ? { ...toPair(value), type: 'lines', lineFields: listOf(value.lineFields).map(toPair) }
      : { ...toPair(value), type: 'header' },
  )

const EMPTY_PAIR: FieldPair = { sourceField: '', targetField: '' }
export const NEW_MAPPING: FieldMapping = { ...EMPTY_PAIR, type: 'header' }

/** Changes a mapping's type. A new mapping of the type `lines` begins with one empty pair. */
export const withType = ({ lineFields, ...mapping }: FieldMapping, type: FieldMapping['type']): FieldMapping =>
  type === 'lines'
    ? { ...mapping, type, lineFields: lineFields?.length ? lineFields : [EMPTY_PAIR] }
    : { ...mapping, type }

export const withPair = (mapping: FieldMapping): FieldMapping => ({
  ...mapping,
  lineFields: [...(mapping.lineFields ?? []), EMPTY_PAIR],
})
