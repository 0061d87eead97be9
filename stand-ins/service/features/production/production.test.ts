/*
 * Runs production through the service's API as the demo owner: numbering, costs, stock movements
 * and conversion of plans. All tests share one service, so records from earlier tests stay; each
 * test therefore makes its own recipe, and the plan test uses dates in 2050 to find just its own
 * orders. Several assertions await calls inside an array, which run from left to right, so their
 * order is part of the scenario.
 */
import { expect, test } from 'vitest'
import { createService } from '../../service'
import { clientOf } from '../../testClient'

const service = createService()
const api = clientOf(service, service.demo.people.owner)

const newProduct = async (name: string, unit: string, purchasePrice: number) =>
  (await api.post('/products', { name, unit, purchasePrice, categoryId: 'food' })).data.value.id as string
const stockOf = async (id: string) => (await api.get(`/products/${id}`)).data.currentStock
const times = { plannedStartDate: '2026-12-01T08:30', plannedEndDate: '2026-12-01T17:00' }

/**
 * One run makes 10 and takes 4 Kg of cherries plus 5% waste, 3 packets of sugar and 30 minutes.
 * The code contains the new product's id, so repeated calls don't reuse a code.
 */
async function newRecipe() {
  const [productId, cherries, sugar] = [
    await newProduct('Reçel', 'Adet', 0),
    await newProduct('Vişne', 'Kg', 60),
    await newProduct('Şeker', 'Paket', 33.33),
  ]
  const recipe = {
    code: `R-${productId}`,
    name: 'Reçel',
    productId,
    outputQuantity: 10,
    estimatedTime: 30,
    laborCost: 150,
    overheadCost: 40,
    lines: [
      { productId: cherries, quantity: 4, unit: 'Kg', wastePercentage: 5 },
      { productId: sugar, quantity: 3, unit: 'Paket', wastePercentage: 0 },
    ],
  }
  return { ...recipe, id: (await api.post('/production/bom', recipe)).data.id as string, cherries }
}

test('no order gets the number of an older one, also after one was deleted', async () => {
  const { id: bomId, productId } = await newRecipe()
  const add = async () =>
    (await api.post('/production/orders', { productId, bomId, plannedQuantity: 1, ...times })).data.value
  // Two orders are needed to catch numbering by row count: with the first deleted, one row
  // remains, and count plus one would repeat the second's number.
  const [first, second] = [await add(), await add()]
  await api.delete(`/production/orders/${first.id}`)
  expect((await add()).orderNo).not.toBe(second.orderNo)
})

test('an order costs what went into it, moves the goods once, and its costs add up', async () => {
  const { id: bomId, productId, cherries } = await newRecipe()
  const machine = { code: 'M-1', name: 'Kazan', hourlyRate: 100 }
  const machineId = (await api.post('/production/machines', machine)).data.id
  const wanted = { productId, bomId, machineId, plannedQuantity: 25, ...times }
  const { id, status, estimatedCost } = (await api.post('/production/orders', wanted)).data.value
  const order = async () => (await api.get(`/production/orders/${id}`)).data.value
  const move = async (to: number) => (await api.put(`/production/orders/${id}/status`, { status: to })).status
  // 23.5 good and 1.5 wasted add up to the planned 25, so the real runs equal the estimated 2.5.
  const complete = async () =>
    (
      await api.put(`/production/orders/${id}/complete`, {
        producedQuantity: 23.5,
        wasteQuantity: 1.5,
        extraLaborCost: 10,
      })
    ).status
  // 2.5 runs: 630 + 249.975, 375, 100 and 1.25 hours of the machine.
  expect([status, estimatedCost]).toEqual([0, 1479.98])
  expect(await order()).toMatchObject({ bomLaborCost: 375, bomOverheadCost: 100 })
  // A draft can neither start nor be completed; it must pass through status 1 first.
  expect([await move(2), await complete(), await move(1), await move(2)]).toEqual([409, 409, 204, 204])
  // Read before the interruption, to show below that resuming keeps the first start.
  const { startDate } = await order()
  // In status 3 the order can't be completed until it goes back to 2.
  expect([await move(3), await complete(), await move(2)]).toEqual([204, 409, 204])
  // The order is still open, so its recipe can't be deleted.
  expect((await api.delete(`/production/bom/${bomId}`)).status).toBe(409)
  // The second completion is refused; otherwise the goods would move twice.
  expect([await complete(), await complete()]).toEqual([204, 409])
  const done = await order()
  // Labour is 2.5 × 150 plus the extra 10. Materials are 879.975, rounded to 879.98.
  expect(done).toMatchObject({ startDate, materialCost: 879.98, laborCost: 385 })
  // The overhead includes machine time measured by the clock, so it is read back instead of being
  // fixed here.
  expect(done.actualCost).toBeCloseTo(879.98 + 385 + done.overheadCost, 5)
  // Cherries used are 4 × 2.5 × 1.05 = 10.5. None were in stock, so the balance goes negative.
  expect([await stockOf(productId), await stockOf(cherries)]).toEqual([23.5, -10.5])
  // Completion frees the recipe for deletion, and a completed order can't move on to status 5.
  expect([(await api.delete(`/production/bom/${bomId}`)).status, await move(5)]).toEqual([204, 409])
})

test('a plan becomes work orders once, at its own times', async () => {
  const { id: billOfMaterialId } = await newRecipe()
  const plan = { name: 'Aralık', planStartDate: '2050-01-04T08:30', planEndDate: '2050-01-05T17:15' }
  const { id } = (await api.post('/production/plans', plan)).data
  const move = async (status: number) => (await api.put(`/production/plans/${id}/status`, { status })).status
  const add = async (item: object) =>
    (await api.post(`/production/plans/${id}/items`, { billOfMaterialId, unit: 'Adet', ...item })).status
  const convert = () => api.post(`/production/plans/${id}/convert-to-orders`, {})
  // Activation fails while the plan is empty; then two items go in, the second with the default
  // priority.
  expect([await move(1), await add({ plannedQuantity: 2.5, priority: 8 }), await add({ plannedQuantity: 4 })]).toEqual([
    409, 204, 204,
  ])
  // A draft can't be converted, and an active plan takes no more items.
  expect([(await convert()).status, await move(1), await add({ plannedQuantity: 1 })]).toEqual([409, 204, 409])
  expect((await convert()).data.value.orderCount).toBe(2)
  expect((await convert()).status).toBe(409)
  const times = { plannedStartDate: plan.planStartDate, plannedEndDate: plan.planEndDate, status: 1 }
  // The range ends on the day it starts, yet must include orders planned for 08:30 that day.
  const found = await api.get('/production/orders?startDate=2050-01-04&endDate=2050-01-04')
  // Newest first, so the second item leads. Priority 8 arrives as 3.
  expect(found.data.items).toMatchObject([
    { plannedQuantity: 4, priority: 1, ...times },
    { plannedQuantity: 2.5, priority: 3, ...times },
  ])
})
