/*
 * Runs the demo restaurant in a fresh service for each test and checks how dishes connect to the
 * stock, to product cards and to ingredients. The first test calls the booking functions directly,
 * while the other two send requests as the owner. Both ways reach the same tables, so a test can
 * hold a row and see on it what a request has changed.
 */
import { expect, test } from 'vitest'
import { StockDocumentType } from '@/services/enums/stock'
import { stockOf } from '../../ledger'
import { createService } from '../../service'
import { clientOf } from '../../testClient'
import { products } from '../products/products'
import { bookDocument, reverseDocument } from '../stock/stockBooking'
import { menuItems } from './menu'

test('a menu that is sold takes what its dishes are made of, and gives it back', () => {
  const { restaurant } = createService({ log: () => {} }).demo
  const cardOf = (dish: string) => menuItems(restaurant).getBy({ name: dish }).productId ?? ''
  const productNamed = (name: string) => products(restaurant).getBy({ name }).id
  const goods = [productNamed('Kırmızı Mercimek 1 kg'), productNamed('Ayran 1 lt'), cardOf('Izgara Köfte')]
  const stocks = () => goods.map(id => stockOf(restaurant, id))
  const before = stocks()

  const sale = bookDocument(restaurant, {
    documentType: StockDocumentType.Sale,
    lines: [{ productId: cardOf('Öğle Menüsü'), quantity: 2, unitPrice: 390 }],
  })
  // Stock before minus stock after, so goods that have left count as positive.
  const taken = stocks().map((left, index) => (before[index] ?? 0) - left)
  // For one menu that is 0.08, 0.3 and 1. The first two are products from recipes, the last is a
  // dish's own stock card. Floating point needn't give exactly 0.16, hence closeTo.
  expect(taken).toEqual([expect.closeTo(0.16), expect.closeTo(0.6), 2])
  reverseDocument(restaurant, sale)
  expect(stocks()).toEqual(before)
})

test("a dish has the same price in the menu, the till's search and its stock card", async () => {
  const service = createService({ log: () => {} })
  const { restaurant, people } = service.demo
  const owner = clientOf(service, people.owner)
  const dish = menuItems(restaurant).getBy({ name: 'AYRAN' })
  const card = `/products/${dish.productId}`
  const found = async () => {
    const { data: matches } = await owner.get('/pos/search-products?term=ayran')
    const { data: scanned } = await owner.get('/products/barcode/869')
    const searched = matches.find(({ id }: { id: string }) => id === dish.productId)
    return [searched, scanned].map(({ salePrice, vatRate, productGroupId }) => [salePrice, vatRate, productGroupId])
  }
  // Reads the group from the live dish at each call, because an update that sends just a price
  // clears it.
  const both = (price: number) => Array.from({ length: 2 }, () => [price, 0, dish.productGroupId])
  const { data: form } = await owner.get(card)
  await owner.put(card, { ...form, barcode: '869' })
  expect(await found()).toEqual(both(45))
  await owner.put(`/menu-items/${dish.id}`, { price: 50 })
  expect(await found()).toEqual(both(50))
  // The form still holds the price from before both changes, so the new salePrice has to come
  // after the spread.
  await owner.put(card, { ...form, barcode: '869', salePrice: 55 })
  expect([dish.price, await found()]).toEqual([55, both(55)])
})

test('a deleted ingredient leaves its dishes and products, which stay on offer', async () => {
  const service = createService({ log: () => {} })
  const owner = clientOf(service, service.demo.people.owner)
  for (const id of ['limon', 'petek']) await owner.delete(`/ingredients/${id}`)
  const { data: dishes } = await owner.get('/menu-items')
  expect(dishes.find(({ name }: { name: string }) => name === 'Mercimek Çorbası')?.ingredients).toEqual([])
  const { data: products } = await owner.post('/ingredients/products', { productIds: ['bal'] })
  // An array must match in length too, so this also shows that no other ingredient is left.
  expect(products.bal).toMatchObject([{ ingredientId: 'kaymak' }])
})
