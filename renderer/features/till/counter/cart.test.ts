/*
 * Checks the rules of the cart together with the tiles that fill it and the requests that are made
 * from it. Entries are built by the real tile functions and put into carts by small helpers, so a
 * change in how tiles are made shows up here too. The cases cover package limits, quantities, VAT,
 * the choice of ingredients, the sale and its receipt, and sorting.
 */
import { expect, test } from 'vitest'
import { PaymentMethod } from '@/services/enums/payments'
import { documentAmounts } from '@/utils/lineAmounts'
import { addLine, addToCart, changeQuantity, type PosCart, type PosProductEntry, stepQuantity } from './cart'
import { toReceiptJob, toSaleRequest } from './saleRequests'
import { createSaleTab } from './saleTabs'
import { menuTile, needsIngredientChoice, packageTile, productTile, sortTiles } from './saleTiles'

/**
 * The id tells packages apart; name and price are the same for all.
 */
const packageNamed = (id: string) =>
  packageTile({
    id,
    name: 'Kahvaltı',
    price: 100,
    sessionCount: 10,
    validityDays: 90,
    isActive: true,
    activeCustomerCount: 0,
  }).entry

/**
 * The name serves as the id too. Without a VAT rate, the tile has to supply one.
 */
const goods = (name: string, salePrice: number, vatRate?: number) =>
  productTile({ id: name, name, salePrice, vatRate, unit: 'Adet', currentStock: 5 }).entry

/**
 * Sets the quantities directly, past the limits, so a test can start from a cart that is already
 * full.
 */
const cartOf = (...lines: (readonly [PosProductEntry, number])[]): PosCart =>
  lines.reduce<PosCart>((cart, [product, quantity]) => {
    const added = addLine(cart, product)
    // addLine appends, so the new line's index is the length that the cart had before.
    return added.map((line, index) => (index === cart.length ? { ...line, quantity } : line))
  }, [])

/**
 * Written out because cart.ts doesn't export its messages: a new wording or limit there has to be
 * repeated here.
 */
const LINE = 'Tek satırda en fazla 100 paket satılabilir.'
const SALE = 'Tek satışta en fazla 200 paket satılabilir.'

// Each row has the quantities in the cart, the change to its first line, that line's quantity
// afterwards and the refusal. With [1, 100, 90] and 20 wanted, the others hold 190, which leaves
// room for 10. With [1, 100, 100] there is no room left, yet the line keeps its one piece. 2.5 is
// rounded to 3, and 0 is raised to 1 without a refusal.
test.each([
  ['a full line takes no other one', [100], 'add', 100, LINE],
  ['a full sale takes no other one', [10, 100, 90], 'add', 10, SALE],
  ['there is room for one more', [99, 100], 'add', 100, undefined],
  ['too many for a line', [1], 150, 100, LINE],
  ['too many for the sale', [1, 100, 90], 20, 10, SALE],
  ['a sale that is full already keeps one', [1, 100, 100], 5, 1, SALE],
  ['no half packages', [1], 2.5, 3, undefined],
  ['at least one', [3], 0, 1, undefined],
])('packages: %s', (_, quantities, wanted, quantity, refusal) => {
  const cart = cartOf(...quantities.map((count, index) => [packageNamed(String(index)), count] as const))
  const [first] = cart
  if (!first) throw new Error('The cart is empty')
  const change = wanted === 'add' ? addToCart(cart, first.product) : changeQuantity(cart, first, Number(wanted))
  expect([change.cart[0]?.quantity, change.refusal]).toEqual([quantity, refusal])
})

test('goods are sold in parts, and only the bin removes them', () => {
  let cart = cartOf([goods('Peynir', 100, 10), 1.1])
  const step = (by: 1 | -1) => {
    for (const line of cart) cart = stepQuantity(cart, line, by).cart
    return cart[0]?.quantity
  }
  // 1.1 − 1 is rounded to 0.1, the next step would fall below zero and stops at 0.01, and "+"
  // counts from 0 there and gives 1, not 1.01.
  expect([step(-1), step(-1), step(1)]).toEqual([0.1, 0.01, 1])
  for (const line of cart) expect(changeQuantity(cart, line, 0.375).cart[0]?.quantity).toBe(0.375)
})

test('the total has the VAT of each line, 20 % where none is known', () => {
  const cart = cartOf([goods('Peynir', 100, 18), 1], [goods('Kağıt', 10), 2], [packageNamed('p'), 1])
  // 100 with 18 % is 118, two at 10 with 20 % are 24, and the package adds 100 without VAT.
  expect(documentAmounts(cart).total).toBe(118 + 24 + 100)
})

const cheese = { id: 'kasar', name: 'Kaşar', defaultPrice: 5, isActive: true }

// The answers fit a plain toLowerCase(), which knows no Turkish rules: "YIYECEK" becomes
// "yiyecek", but "GIDA" becomes "gida" and not "gıda".
test.each([
  ['içecekler', true],
  ['Gıda', true],
  ['YIYECEK', true],
  ['İçecekler', false],
  ['GIDA', false],
  ['Kırtasiye', false],
])('goods of the category "%s" may be made differently: %s', (categoryName, asks) => {
  expect(needsIngredientChoice({ ...goods('Çay', 10), categoryName }, [cheese])).toBe(asks)
  // With no ingredients to offer, there is nothing to ask in any category.
  expect(needsIngredientChoice({ ...goods('Çay', 10), categoryName }, [])).toBe(false)
})

test('a sale is sent with the parts of its dishes, and printed with its VAT', () => {
  const menu = menuTile(
    {
      id: 'menu',
      name: 'Dürüm Menü',
      price: 0,
      categoryId: 'k',
      isActive: true,
      isCombo: true,
      components: [{ componentName: 'Ayran', quantity: 1, productId: 'ayran-kutu', displayOrder: 0 }],
    },
    () => 'loading',
  ).entry
  const tab = {
    ...createSaleTab(),
    tableNo: '4',
    cart: cartOf([menu, 1], [packageNamed('p'), 1], [goods('Su', 10), 3]),
  }
  const payment = { method: PaymentMethod.CreditCard, cashRegisterId: 'kasa', bankAccountId: '' }
  const request = toSaleRequest(tab, payment)
  // Going through JSON leaves what the server would get: undefined fields drop out, null stays.
  // Neither the table number nor the register is part of it.
  expect(JSON.parse(JSON.stringify(request))).toEqual({
    paymentMethod: 2,
    items: [
      {
        productId: null,
        name: 'Dürüm Menü',
        quantity: 1,
        unitPrice: 0,
        discountRate: 0,
        vatRate: 0,
        isCombo: true,
        comboComponents: [{ componentName: 'Ayran', quantity: 1, productId: 'ayran-kutu' }],
      },
      { productId: null, packageId: 'p', name: 'Kahvaltı', quantity: 1, unitPrice: 100, discountRate: 0, vatRate: 0 },
      { productId: 'Su', name: 'Su', quantity: 3, unitPrice: 10, discountRate: 0, vatRate: 20 },
    ],
  })
  // The request has prices without VAT, the receipt with it: 10 becomes 12, and three pieces 36.
  // The method is a number there and a string here.
  const { items, paymentMethod } = toReceiptJob(tab, { documentNo: 'SF-1', totalAmount: 136 }, payment.method)
  expect([items.map(({ unitPrice, total }) => [unitPrice, total]), paymentMethod]).toEqual([
    [
      [0, 0],
      [100, 100],
      [12, 36],
    ],
    '2',
  ])
})

// Şeker and Sade both cost 5 and keep their order in both directions, so descending isn't just
// ascending reversed.
test('tiles that compare equal keep the order of the server', () => {
  const tiles = [goods('Şeker', 5), goods('Çay', 9), goods('Sade', 5)].map(entry => ({ entry }))
  const names = (mode: Parameters<typeof sortTiles>[1]) => sortTiles(tiles, mode).map(({ entry }) => entry.name)
  expect([names('alpha'), names('price-asc'), names('price-desc')]).toEqual([
    ['Çay', 'Sade', 'Şeker'],
    ['Şeker', 'Sade', 'Çay'],
    ['Çay', 'Şeker', 'Sade'],
  ])
})
