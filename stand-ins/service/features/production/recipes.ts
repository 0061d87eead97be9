/*
 * Keeps recipes (bills of materials) and works out what a number of runs consumes and costs.
 * materialsFor scales the lines, and costsOf prices them and adds labour and overhead; orders use
 * both for estimates and for completion, so the two can be compared. The routes validate a recipe
 * on saving and refuse to delete one that open work still needs.
 */
import type { BomLine } from '@/services/api/production'
import { BomStatus } from '@/services/enums/production'
import { roundMoney, sumMoney } from '@/utils/money'
import { feature } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { products } from '../products/products'
import { checkCode } from './machines'
import { isNeeded } from './plans'

/**
 * outputQuantity must stay above 0, because orders divide by it to get their runs.
 */
export const recipes = table({
  code: '',
  name: '',
  productId: '',
  /** Quantity that one run makes. */
  outputQuantity: 1,
  outputUnit: 'Adet',
  version: 'v1',
  status: BomStatus.Draft,
  /** Minutes of one run. */
  estimatedTime: 0,
  laborCost: 0,
  overheadCost: 0,
  notes: '',
  lines: [] as BomLine[],
})
type Recipe = RowOf<typeof recipes>

/** Materials for this many runs, including the usual waste. */
export const materialsFor = ({ lines }: Recipe, runs: number) =>
  lines.map(({ productId, quantity, wastePercentage }) => ({
    productId,
    quantity: quantity * runs * (1 + wastePercentage / 100),
  }))

/**
 * Amounts for the whole job, added once and not multiplied by the runs.
 */
interface FurtherCosts {
  labor?: number
  overhead?: number
}

/**
 * Rounds each of the three parts before adding them, so the stored parts add up to the total. For
 * 2.5 runs with 125 of machine cost: 879.98 + 375 + 225 = 1479.98.
 */
export function costsOf(tenant: Tenant, recipe: Recipe, runs: number, { labor = 0, overhead = 0 }: FurtherCosts = {}) {
  // A material whose product no longer exists counts at price 0 instead of failing the
  // calculation.
  const materials = materialsFor(recipe, runs).reduce(
    (sum, { productId, quantity }) => sum + quantity * (products(tenant).find(productId)?.purchasePrice ?? 0),
    0,
  )
  const materialCost = roundMoney(materials)
  const laborCost = roundMoney(recipe.laborCost * runs + labor)
  const overheadCost = roundMoney(recipe.overheadCost * runs + overhead)
  return { materialCost, laborCost, overheadCost, total: sumMoney([materialCost, laborCost, overheadCost]) }
}

const nameOf = (tenant: Tenant, productId: string) => products(tenant).find(productId)?.name

feature({
  module: 'production',
  routes: resource('/production/bom', recipes, {
    search: ['name', 'code'],
    // Adds names to copies only, so the stored recipe and its lines stay without them and a
    // renamed product shows its current name.
    view: (recipe, { tenant }) => ({
      ...recipe,
      productName: nameOf(tenant, recipe.productId),
      lines: recipe.lines.map(line => ({ ...line, productName: nameOf(tenant, line.productId) })),
    }),
    check(recipe, { tenant }) {
      checkCode(recipes(tenant), recipe)
      // Looks up the product made and each material just to have unknown ids refused; the results
      // aren't used.
      for (const { productId } of [recipe, ...recipe.lines]) products(tenant).get(productId)
      if (recipe.lines.length === 0) throw invalid('En az bir malzeme eklemelisiniz.')
      // Covers the output and all lines. Written as a negation so that NaN and missing numbers are
      // refused too.
      if ([recipe.outputQuantity, ...recipe.lines.map(({ quantity }) => quantity)].some(quantity => !(quantity > 0)))
        throw invalid("Miktarlar 0'dan büyük olmalıdır.")
    },
    // Open orders and plan items hold only the recipe's id and read the recipe again when they are
    // priced or completed.
    beforeRemove(recipe, { tenant }) {
      if (isNeeded(tenant, ({ bomId }) => bomId === recipe.id))
        throw conflict('Bu reçete açık bir iş emrinde veya planda kullanılıyor.')
    },
  }),
})
