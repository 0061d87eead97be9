import { expect, test } from 'vitest'
import { StockDocumentType } from '@/services/enums/stock'
import { stockOf } from '../../ledger'
import { createService } from '../../service'
import { products } from '../products/products'
import { bookDocument, reverseDocument } from '../stock/stockBooking'
import { dishNamed } from './menu'

test('a menu that is sold takes what its dishes are made of, and gives it back', () => {
  const { restaurant } = createService({ log: () => {} }).demo
  const cardOf = (dish: string) => dishNamed(restaurant, dish)?.productId ?? ''
  const productNamed = (name: string) => products(restaurant).all.find(product => product.name === name)?.id ?? ''
  const goods = [productNamed('Kırmızı Mercimek 1 kg'), productNamed('Ayran 1 lt'), cardOf('Izgara Köfte')]
  const stocks = () => goods.map(id => stockOf(restaurant, id))
  const before = stocks()

  const sale = bookDocument(restaurant, {
    documentType: StockDocumentType.Sale,
    lines: [{ productId: cardOf('Öğle Menüsü'), quantity: 2, unitPrice: 390 }],
  })
  const taken = stocks().map((left, index) => (before[index] ?? 0) - left)
  expect(taken).toEqual([expect.closeTo(0.16), expect.closeTo(0.6), 2])
  reverseDocument(restaurant, sale)
  expect(stocks()).toEqual(before)
})
