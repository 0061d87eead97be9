import type { CategoryAttribute, CategoryAttributeValue } from '@/services/api/marketplaceExport'
import { AttributeValueMode as Mode } from '@/services/enums/marketplaces'

/**
 * The value entered for an attribute. Listed and custom values are both kept, so that the user can switch between them.
 */
export interface AttributeEntry {
  mode: Mode
  valueIds: readonly number[]
  customValue: string
}

export function savedEntry(attribute: CategoryAttribute): AttributeEntry {
  const { savedValueMode, savedAttributeValueIds, savedCustomValue } = attribute
  return {
    mode: savedValueMode ?? Mode.Listed,
    valueIds: savedAttributeValueIds ?? [],
    customValue: savedCustomValue ?? '',
  }
}

/**
 * The mode may not fit the attribute any more: custom text counts only where the marketplace allows it, and without
 * listed values nothing but custom text is possible.
 */
function effectiveMode({ allowCustom, allowedValues = [] }: CategoryAttribute, { mode }: AttributeEntry) {
  if (!allowCustom) return Mode.Listed
  return allowedValues.length === 0 ? Mode.Custom : mode
}

type Control = 'text' | 'several' | 'one' | 'none'

/** Which field takes the value; "none" where the marketplace offers nothing. */
export function controlOf(attribute: CategoryAttribute, entry: AttributeEntry): Control {
  const { allowMultiple, allowedValues = [] } = attribute
  if (effectiveMode(attribute, entry) === Mode.Custom) return 'text'
  if (allowedValues.length === 0) return 'none'
  return allowMultiple ? 'several' : 'one'
}

export const isFilled = (attribute: CategoryAttribute, entry: AttributeEntry) =>
  effectiveMode(attribute, entry) === Mode.Custom ? entry.customValue.trim() !== '' : entry.valueIds.length > 0

export function toAttributeValue(
  ourCategoryId: string,
  attribute: CategoryAttribute,
  entry: AttributeEntry,
): CategoryAttributeValue {
  const { attributeId, attributeName, allowedValues = [], required } = attribute
  const valueMode = effectiveMode(attribute, entry)
  const isCustom = valueMode === Mode.Custom
  const attributeValueIds = isCustom ? [] : [...entry.valueIds]
  return {
    ourCategoryId,
    attributeId,
    attributeName,
    valueMode,
    attributeValueIds,
    selectedValueNames: attributeValueIds.flatMap(id => allowedValues.find(value => value.id === id)?.name ?? []),
    customValue: isCustom ? entry.customValue.trim() : null,
    isRequired: required,
  }
}
