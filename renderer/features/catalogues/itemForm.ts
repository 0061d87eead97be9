/*
 * Turns a catalogue item into form state and form state into a request, with the helpers that
 * change the form in between. Form text is never null or undefined, so inputs stay controlled;
 * missing values become '' on the way in, and trimming waits until the request is built. Order is
 * carried by array position while editing: `displayOrder` is used once for sorting and is numbered
 * afresh on the way out.
 */
import type {
  CatalogItem,
  CatalogItemRequest,
  CatalogProduct,
  CatalogTechnicalDefinition,
} from '@/services/api/catalogues'
import type { CatalogMediaType } from '@/services/enums/catalogues'

interface Medium {
  /** Name of the stored file. */
  objectName: string
  mediaType: CatalogMediaType
}

export interface TechnicalRow {
  /** React key, never sent. */
  key: string
  /**
   * Undefined for a row that isn't tied to a definition.
   */
  definitionId?: string
  definitionName: string
  unitShortCode: string
  value: string
}

export interface ItemForm {
  /**
   * '' means that no product is linked; the request then leaves the id undefined.
   */
  productId: string
  name: string
  description: string
  media: readonly Medium[]
  technicalValues: readonly TechnicalRow[]
}

/**
 * Returns a sorted copy, and an empty list when the item has none.
 */
const inOrder = <Row extends { displayOrder: number }>(rows: readonly Row[] = []) =>
  rows.toSorted((a, b) => a.displayOrder - b.displayOrder)

/**
 * Without an item this gives the blank form for a new one. Row keys are random, so a second call
 * for the same item yields different keys.
 */
export const toItemForm = (item?: CatalogItem): ItemForm => ({
  productId: item?.productId ?? '',
  name: item?.name ?? '',
  description: item?.description ?? '',
  media: inOrder(item?.media).map(({ objectName, type }) => ({ objectName, mediaType: type })),
  technicalValues: inOrder(item?.technicalValues).map(({ definitionId, definitionName, unitShortCode, value }) => ({
    key: crypto.randomUUID(),
    definitionId: definitionId ?? undefined,
    definitionName: definitionName ?? '',
    unitShortCode: unitShortCode ?? '',
    value: value ?? '',
  })),
})

export const newTechnicalRow = (): TechnicalRow => ({
  key: crypto.randomUUID(),
  definitionName: '',
  unitShortCode: '',
  value: '',
})

/** Name and unit are copied: the item keeps them when the definition is deleted. */
export const describedBy = (definition?: CatalogTechnicalDefinition) => ({
  definitionId: definition?.id,
  definitionName: definition?.name ?? '',
  unitShortCode: definition?.shortCode ?? '',
})

/** Fills name and description from the product only where they are empty. */
export const linkProduct = ({ name, description }: ItemForm, product: CatalogProduct) => ({
  productId: product.id,
  name: name.trim() ? name : (product.name ?? ''),
  description: description.trim() ? description : (product.description ?? ''),
})

/** Moves a row one place up (-1) or down (1). */
export function moved<Row>(rows: readonly Row[], index: number, by: -1 | 1): readonly Row[] {
  // Reading past either end gives undefined: at index 0 with -1, `rows[-1]` has no value, and the
  // same array is returned.
  const [row, other] = [rows[index], rows[index + by]]
  // Two copies make the swap: for a, b, c with index 1 and 1, the first gives a, c, c and the
  // second a, c, b.
  return row === undefined || other === undefined ? rows : rows.with(index, other).with(index + by, row)
}

/**
 * Rows are filtered before they are numbered, so dropped ones leave no gap in `displayOrder`. A
 * row with only a unit counts as empty, while a name or a value alone is enough to keep it.
 */
export const toItemRequest = ({
  productId,
  name,
  description,
  media,
  technicalValues,
}: ItemForm): CatalogItemRequest => ({
  productId: productId || undefined,
  name: name.trim(),
  description: description.trim() || undefined,
  media: media.map((medium, displayOrder) => ({ ...medium, displayOrder })),
  technicalValues: technicalValues
    .filter(({ definitionName, value }) => definitionName.trim() || value.trim())
    .map(({ definitionId, definitionName, unitShortCode, value }, displayOrder) => ({
      definitionId,
      definitionName: definitionName.trim(),
      unitShortCode: unitShortCode.trim() || undefined,
      value: value.trim(),
      displayOrder,
    })),
})
