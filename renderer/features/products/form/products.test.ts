/*
 * Checks the conversions between stored product, form values and sent input as plain functions,
 * without rendering the form.
 */
import { expect, test } from 'vitest'
import { createdProduct, isFoodCategory, productFormValues, toProductInput } from './productForm'

/**
 * Shared by the cases of the first test. The spaces in the name and a unit other than the default
 * show that both survive the round trip.
 */
const stored = { id: '7', name: ' Bal ', unit: 'Teneke', currentStock: 3 }

test('the product form keeps a product retired, and stored rates, units and zeros that its lists don’t offer', () => {
  const product = {
    ...stored,
    isActive: false,
    vatRate: 8,
    width: 0,
    expiryDate: '2027-01-31T00:00:00',
    brand: ' Yamaç ',
    modelCode: '  ',
  }
  expect(toProductInput(productFormValues(product))).toMatchObject({
    name: ' Bal ',
    unit: 'Teneke',
    isActive: false,
    vatRate: 8,
    width: 0,
    height: null,
    expiryDate: '2027-01-31',
    brand: 'Yamaç',
    modelCode: null,
    sku: '',
  })
  expect(productFormValues({ ...stored, vatRate: 0 }).vatRate).toBe(0)
  expect(productFormValues()).toMatchObject({ vatRate: 20, unit: 'Adet', isActive: true, trackStock: true })
})

test.each([
  ['Gıda', true],
  ['Yiyecek & İçecek', true],
  ['ICECEK', true],
  ['GIDA', false],
  ['Temizlik', false],
])('%s is food: %s', (name, isFood) => expect(isFoodCategory(name)).toBe(isFood))

test('a new product can be selected at once, even if the answer lacks most fields', () => {
  const sent = toProductInput({ ...productFormValues(), name: 'Çay', purchasePrice: 90 })
  expect(createdProduct({ id: 57, SKU: 'SKU-57', purchasePrice: '95' }, sent)).toMatchObject({
    id: '57',
    name: 'Çay',
    sku: 'SKU-57',
    purchasePrice: 95,
    vatRate: 20,
    availableStock: 0,
  })
  expect(createdProduct({ message: 'Kaydedildi' }, sent)).toBeNull()
})
