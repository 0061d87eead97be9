import { hasReviewedContentChanged } from '@/features/products/listingApproval'
import type { ComboComponent, MenuItem, MenuItemInput, RecipeLine } from '@/services/api/menu'
import type { Product } from '@/services/api/products'
import { MenuStockTrackingMode } from '@/services/enums/menu'
import type { useForm } from '@/ui/useForm'
import { finiteOrZero } from '@/utils/numbers'

const byOrder = (a: { displayOrder: number }, b: { displayOrder: number }) => a.displayOrder - b.displayOrder

/** A component while it is edited: the rows' order is their place on the menu. */
export interface ComponentRow {
  menuItemId: string
  name: string
  /** Null while the field is empty. */
  quantity: number | null
  extraPrice: number
  productGroupId: string
}

const toComponentRow = (component: Partial<ComboComponent>): ComponentRow => ({
  menuItemId: component.componentMenuItemId ?? '',
  name: component.componentName ?? '',
  quantity: component.quantity ?? 1,
  extraPrice: component.extraPrice ?? 0,
  productGroupId: component.productGroupId ?? '',
})

export const EMPTY_COMPONENT = toComponentRow({})
export const EMPTY_RECIPE_LINE: RecipeLine = { productId: '', quantity: 1, unit: '' }

export const itemFormValues = (item: MenuItem | undefined, categoryId: string) => ({
  categoryId: item?.categoryId ?? categoryId,
  subCategoryId: item?.subCategoryId ?? '',
  productGroupId: item?.productGroupId ?? '',
  name: item?.name ?? '',
  description: item?.description ?? '',
  pictures: [item?.imageUrl, item?.imageUrl2].flatMap(name => name || []),
  // Null in place of 0: otherwise a new item without a typed price would be saved as free.
  price: item?.price ?? null,
  cost: item?.cost ?? 0,
  showPrice: item?.showPrice ?? true,
  showExtraIngredients: item?.showExtraIngredients ?? false,
  showRemovableIngredients: item?.showRemovableIngredients ?? true,
  displayOrder: item?.displayOrder ?? 0,
  /** Undefined for a new record: the server decides. */
  isActive: item && item.isActive !== false,
  isCombo: item?.isCombo ?? false,
  components: (item?.components ?? []).toSorted(byOrder).map(toComponentRow),
  ingredients: (item?.ingredients ?? []).map(({ ingredientId, isDefault }) => ({ ingredientId, isDefault })),
  stockTrackingMode: item?.stockTrackingMode ?? MenuStockTrackingMode.Direct,
  recipeLines: (item?.recipe ?? []).map(({ productId, quantity, unit }) => ({ productId, quantity, unit })),
})
export type ItemFormValues = ReturnType<typeof itemFormValues>

/** Props of each section of the item form. */
export interface ItemFieldsProps {
  form: ReturnType<typeof useForm<ItemFormValues>>
}

/** Only new items need a price: stored ones may have none yet. */
export const isNew = ({ isActive }: ItemFormValues) => isActive === undefined

export const MOST_PICTURES = 2

const isNamed = ({ name }: ComponentRow) => name.trim() !== ''

/** The reason why the form can't be sent, if any. */
export function itemFormFault(values: ItemFormValues): string | undefined {
  const { name, categoryId, price, pictures, isCombo, components } = values
  if (!name.trim()) return 'Menü öğesi adı zorunludur'
  if (!categoryId) return 'Kategori seçimi zorunludur'
  if (isNew(values) && price === null) return 'Fiyat zorunludur'
  // A colleague may have added one meanwhile.
  if (pictures.length > MOST_PICTURES) return `En fazla ${MOST_PICTURES} görsel eklenebilir`
  if (isCombo && !components.some(isNamed)) return 'Menü/combo için en az bir bileşen ekleyin'
}

const toComboComponents = (rows: readonly ComponentRow[]): ComboComponent[] =>
  rows.filter(isNamed).map(({ menuItemId, name, quantity, extraPrice, productGroupId }, displayOrder) => ({
    componentMenuItemId: menuItemId || undefined,
    componentName: name.trim(),
    quantity: quantity || 1,
    extraPrice,
    productGroupId: productGroupId || undefined,
    displayOrder,
  }))

/** Components and recipe lines stay in the form when the user switches them off, but aren't sent. */
export function toMenuItemInput({ pictures, components, recipeLines, ...values }: ItemFormValues): MenuItemInput {
  const hasRecipe = values.stockTrackingMode === MenuStockTrackingMode.Recipe
  return {
    ...values,
    subCategoryId: values.subCategoryId || null,
    productGroupId: values.productGroupId || undefined,
    description: values.description || undefined,
    imageUrl: pictures[0],
    imageUrl2: pictures[1],
    components: values.isCombo ? toComboComponents(components) : [],
    recipeLines: hasRecipe ? recipeLines : [],
  }
}

/** The platform's staff reviews only texts and pictures. A new price or another place on the menu needs no review. */
export function isReviewedAgain(item: MenuItem | undefined, sent: ItemFormValues) {
  if (!item) return true
  const seen = ({ name, description, pictures }: ItemFormValues) => ({ name, description, images: pictures })
  return hasReviewedContentChanged(seen(itemFormValues(item, '')), seen(sent))
}

export const recipeCost = (lines: readonly RecipeLine[], products: readonly Product[]) =>
  lines.reduce((cost, { productId, quantity }) => {
    const product = products.find(({ id }) => id === productId)
    return cost + quantity * finiteOrZero(product?.purchasePrice)
  }, 0)

/** The dishes that a combo can consist of. */
export const componentCandidates = (items: readonly MenuItem[], edited?: MenuItem) =>
  items.filter(({ id, isActive, isCombo }) => isActive && !isCombo && id !== edited?.id)

/** Links a component to a dish, and takes over the dish's name and group where nothing was typed or chosen yet. */
export const linkComponent = (row: ComponentRow, { id, name, productGroupId }: MenuItem): ComponentRow => ({
  ...row,
  menuItemId: id,
  name: row.name.trim() || name,
  productGroupId: row.productGroupId || productGroupId || '',
})
