/*
 * Random steps that move goods: purchases, invoices, returns, cancellations and new recipes.
 * `close` notes the movement of stock and stores the deal in `shop.deals`, from which the later
 * steps pick what to return or cancel. Each deal carries its own changes per piece and in total,
 * so that undoing it doesn't depend on the present state of the menu. Figures are noted only once
 * the server has accepted a request, since a refusal must leave notes and deals untouched.
 */
import { MenuStockTrackingMode } from '@/services/enums/menu'
import { StockDocumentType } from '@/services/enums/stock'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../days'
import { TAKINGS } from './books'
import { type Deal, type Notes, type Shop, times, worthOf } from './shop'

export interface Item {
  /** Undefined for a package. */
  productId?: string
  name: string
  quantity: number
  unitPrice: number
}

/**
 * The goods that leave the stock with one piece: the ingredients of a dish with a recipe, otherwise the piece itself.
 */
function partsOf({ dishes, products }: Shop, { productId, name }: Item): Notes {
  // A package has no stock of its own.
  if (!productId) return []
  const dish = dishes.find(each => each.productId === productId)
  if (dish?.stockTrackingMode !== MenuStockTrackingMode.Recipe) return [[name, 1]]
  return (dish.recipe ?? []).map(part => [products.find(({ id }) => id === part.productId)?.name ?? '', part.quantity])
}

/** Changes of accounts, tills and the day-end report by the money of a deal. */
export const moneyOf = (shop: Shop, { isPaid, paid }: Pick<Deal, 'isPaid' | 'paid'>): Notes => [
  ...paid.flatMap(([name, amount]) => shop.moneyOn(name, amount)),
  ...(isPaid ? paid.map(([, amount]): Notes[number] => [TAKINGS, amount]) : []),
]

/** Notes that the goods leave the stock, or arrive with `direction` 1. From now on the deal can be undone. */
export function close(shop: Shop, items: Item[], deal: Pick<Deal, 'id' | 'isPaid' | 'paid'>, direction = -1) {
  // Worked out once, at the time of the deal, so that a return after `changeRecipe` still uses the
  // old ingredients.
  const goods = new Map(items.map(item => [item.name, times(direction, partsOf(shop, item))]))
  // Three dishes with 0.2 of an ingredient each give -0.6 when sold. Lines with the same name all
  // count here, though `goods` holds the name once.
  const moved = items.flatMap(({ name, quantity }) => times(quantity, goods.get(name) ?? []))
  // Notes the goods only. The caller notes the money itself, while the stored deal holds both for
  // a cancellation.
  shop.note(moved)
  shop.deals.push({ ...deal, goods, notes: [...moved, ...moneyOf(shop, deal)], returns: new Map() })
}

/**
 * Taking these functions out of the shop works because they don't use `this`. `moneyOn` does, and
 * has to be called on the shop.
 */
export const chooseGoods = ({ random, pick, money, products }: Shop) =>
  Array.from({ length: 1 + random(3) }, () => {
    const { id: productId, name, unit } = pick(products)
    // Goods by weight come in 0.001 to 1.5 Kg, others in one to four pieces.
    const quantity = unit === 'Kg' ? (1 + random(1500)) / 1000 : 1 + random(4)
    const rates = { discountRate: pick([0, 0, 5, 12.5]), vatRate: pick([0, 1, 10, 20]) }
    return { productId, name, quantity, unitPrice: money(200), ...rates }
  })

async function trade(shop: Shop, documentType: StockDocumentType, side: 'customer' | 'supplier', direction: number) {
  const { id: partyId, name } = shop.pick(side === 'customer' ? shop.customers : shop.suppliers)
  const lines = chooseGoods(shop)
  const document = { documentType, documentDate: dayIn(0), [`${side}Id`]: partyId, lines }
  const { id } = await shop.post('/stock-documents', document)
  // The whole sum goes on the party's account, so neither takings nor income change.
  const deal = { id, isPaid: false, paid: [[name, worthOf(lines)]] satisfies Notes }
  shop.note(moneyOf(shop, deal))
  close(shop, lines, deal, direction)
}

/**
 * Shares out a refund: it first reduces the debts that customers have for this deal, and only the rest is paid back.
 */
function moneyBack(shop: Shop, deal: Deal, amount: number): Notes {
  if (!deal.isPaid) return deal.paid.map(([name]) => [name, -amount])
  let left = amount
  // Sorting copies the list but not its pairs, so the loop lowers the amounts in the deal itself,
  // and the next return finds only what is left. With 60 owed and 40 paid in cash, a refund of 80
  // takes 60 off the debt and 20 from the till.
  return deal.paid
    .toSorted(([a], [b]) => Number(shop.isOwing(b)) - Number(shop.isOwing(a)))
    .map(payment => {
      const back = Math.min(left, payment[1])
      left = sumMoney([left, -back])
      payment[1] = sumMoney([payment[1], -back])
      return [payment[0], -back]
    })
}

interface ReturnHistory {
  totalReturnedAmount: number
  returnableLines: {
    originalLineId: string
    productName: string
    returnedQuantity: number
    availableForReturn: number
    unitPrice: number
    discountRate: number
    vatRate: number
  }[]
}

export const deals = {
  buyGoods: (shop: Shop) => trade(shop, StockDocumentType.Purchase, 'supplier', 1),
  sellOnInvoice: (shop: Shop) => trade(shop, StockDocumentType.Sale, 'customer', -1),

  /** Pieces that are returned one by one must bring back as much as all of them together. */
  async returnGoods(shop: Shop) {
    const deal = shop.pick(shop.deals)
    const path = `/stock-documents/${deal.id}`
    const before: ReturnHistory = await shop.get(`${path}/returns`)
    const line = shop.pick(before.returnableLines.filter(({ availableForReturn }) => availableForReturn > 0))
    const { originalLineId, productName, availableForReturn } = line
    // Everything that is left, or one piece; of 0.4 Kg, both choices are 0.4.
    const returnQuantity = shop.pick([availableForReturn, Math.min(1, availableForReturn)])
    const returnLines = [{ originalLineId, returnQuantity }]
    const { returnDocumentNo } = await shop.post(`${path}/create-return`, { returnLines, returnDate: dayIn(0) })
    // `line` is one of these very objects, so comparing by identity finds it even if a product has
    // two lines.
    const returned = before.returnableLines.map(each => ({
      ...each,
      quantity: each.returnedQuantity + (each === line ? returnQuantity : 0),
    }))
    // The worth of all returns so far, less what was already returned, so that rounding can't add
    // up. If one piece is worth 0.87 and two are worth 1.73, the second return brings 0.86. It
    // must follow the request, as `moneyBack` changes a paid deal.
    const paid = moneyBack(shop, deal, sumMoney([worthOf(returned), -before.totalReturnedAmount]))
    const goods = times(-returnQuantity, deal.goods.get(productName) ?? [])
    const notes = [...goods, ...moneyOf(shop, { ...deal, paid })]
    shop.note(notes)
    deal.returns.set(returnDocumentNo, notes)
  },

  async takeReturnBack(shop: Shop) {
    // Returns of unpaid deals leave `deal.paid` alone, so negating their notes is enough to undo
    // them.
    const deal = shop.pick(shop.deals.filter(({ isPaid, returns }) => !isPaid && returns.size > 0))
    const [number, notes] = shop.pick([...deal.returns])
    const [document] = (await shop.get(`/stock-documents?searchTerm=${number}`)).items
    await shop.post(`/stock-documents/${document.id}/cancel`)
    shop.note(times(-1, notes))
    deal.returns.delete(number)
  },

  async cancelDeal(shop: Shop) {
    const deal = shop.pick(shop.deals)
    const path = deal.isPaid ? `/pos/orders/${deal.id}/reverse` : `/stock-documents/${deal.id}/cancel`
    await shop.post(path, { reason: 'Yanlış fiş' })
    // These notes cover the whole deal and ignore returns, so the step relies on the server
    // refusing to cancel a deal that still has some.
    shop.note(times(-1, deal.notes))
    shop.deals.splice(shop.deals.indexOf(deal), 1)
  },

  /** Dishes that were sold before keep the old recipe, also when they are returned. */
  async changeRecipe(shop: Shop) {
    const dish = shop.pick(shop.dishes.filter(({ recipe }) => recipe?.length))
    const recipe = (dish.recipe ?? []).map(part => ({ ...part, quantity: (1 + shop.random(300)) / 1000 }))
    await shop.put(`/menu-items/${dish.id}`, { recipeLines: recipe })
    // Only deals from here on use the new quantities.
    dish.recipe = recipe
  },
}
