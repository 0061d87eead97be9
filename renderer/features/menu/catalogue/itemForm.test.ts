import { expect, test } from 'vitest'
import type { MenuItem } from '@/services/api/menu'
import { MenuStockTrackingMode } from '@/services/enums/menu'
import {
  componentCandidates,
  EMPTY_COMPONENT,
  type ItemFormValues,
  isReviewedAgain,
  itemFormFault,
  itemFormValues,
  linkComponent,
  toMenuItemInput,
} from './itemForm'

const kebab: MenuItem = { id: 'kebap', name: 'Adana Kebap', categoryId: 'izgara', isActive: true, price: 340 }
const flour = { productId: 'un', quantity: 0.25, unit: 'Kg' }
const cola = { ...EMPTY_COMPONENT, name: ' Kola ' }

const sent = (changes: Partial<ItemFormValues>, item?: MenuItem) =>
  toMenuItemInput({ ...itemFormValues(item, 'izgara'), name: 'Lahmacun', ...changes })

test.each<[string, Partial<ItemFormValues>, object]>([
  [
    'emptied fields clear what was there',
    {},
    { description: undefined, imageUrl: undefined, productGroupId: undefined },
  ],
  ['a missing subcategory is sent as null', {}, { subCategoryId: null }],
  ['the first picture left takes the first place', { pictures: ['b'] }, { imageUrl: 'b', imageUrl2: undefined }],
  [
    'components are numbered as they stand, without the nameless ones',
    { isCombo: true, components: [{ ...cola, quantity: null }, EMPTY_COMPONENT, { ...cola, quantity: 2 }] },
    {
      components: [
        { componentName: 'Kola', quantity: 1, extraPrice: 0, displayOrder: 0 },
        { componentName: 'Kola', quantity: 2, extraPrice: 0, displayOrder: 1 },
      ],
    },
  ],
  ['an item that is no longer a combo has no components', { components: [cola] }, { components: [] }],
  ['a recipe counts only while it is followed', { recipeLines: [flour] }, { recipeLines: [] }],
  [
    'a recipe goes out as it stands',
    { recipeLines: [flour], stockTrackingMode: MenuStockTrackingMode.Recipe },
    { recipeLines: [flour], stockTrackingMode: 1 },
  ],
])('%s', (_, changes, body) => expect(sent(changes)).toMatchObject(body))

test('an item without a price stays without one, and the server decides whether a new item is active', () => {
  expect(sent({}, { ...kebab, price: undefined })).toMatchObject({ price: null, isActive: true })
  expect(sent({ price: 90 })).toMatchObject({ price: 90, isActive: undefined })
})

test.each<[Partial<ItemFormValues>, string | undefined]>([
  [{ name: ' ' }, 'Menü öğesi adı zorunludur'],
  [{ name: 'Ayran', categoryId: '' }, 'Kategori seçimi zorunludur'],
  [{ name: 'Ayran' }, 'Fiyat zorunludur'],
  [{ name: 'Ayran', isActive: true }, undefined],
  [
    { name: 'Ayran', price: 0, isCombo: true, components: [EMPTY_COMPONENT] },
    'Menü/combo için en az bir bileşen ekleyin',
  ],
  [{ name: 'Ayran', price: 0 }, undefined],
])('%o is refused with "%s"', (changes, fault) =>
  expect(itemFormFault({ ...itemFormValues(undefined, 'izgara'), ...changes })).toBe(fault),
)

test.each<[string, Partial<ItemFormValues>, boolean]>([
  ['another price and place', { price: 360, displayOrder: 4, isActive: false }, false],
  ['another text', { description: 'Acılı' }, true],
  ['another picture', { pictures: ['adana.jpg'] }, true],
])('%s: reviewed again %s', (_, changes, expected) =>
  expect(isReviewedAgain(kebab, { ...itemFormValues(kebab, ''), ...changes })).toBe(expected),
)

test('a linked dish gives a component its name and group, unless they were chosen before', () => {
  const dish = { ...kebab, productGroupId: 'mutfak' }
  expect(linkComponent(EMPTY_COMPONENT, dish)).toMatchObject({ name: 'Adana Kebap', productGroupId: 'mutfak' })
  expect(linkComponent({ ...cola, productGroupId: 'bar' }, dish)).toMatchObject({ name: 'Kola', productGroupId: 'bar' })
  const menu = { ...kebab, id: 'menu', isCombo: true }
  const old = { ...kebab, id: 'eski', isActive: false }
  expect(componentCandidates([kebab, menu, old])).toEqual([kebab])
  expect(componentCandidates([kebab], kebab)).toEqual([])
})
