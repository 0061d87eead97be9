/*
 * Seeds a restaurant's production from materials to finished goods. Products come first, since
 * recipes refer to them by id; plans and orders then need the recipes and the id of one machine.
 * Orders, steps and plans are created in their first state and moved on by the same functions in
 * sequence, with dates relative to today. The ids returned by each seeding function are what the
 * next one works with.
 */
import {
  BomStatus,
  MachineStatus,
  ProductionOrderStatus as OrderStatus,
  ProductionPlanStatus as PlanStatus,
  ProductionPriority as Priority,
  ProductionProcessStatus as ProcessStatus,
  QualityCheckResult as Result,
} from '@/services/enums/production'
import { StockDocumentType } from '@/services/enums/stock'
import { dayIn } from '../days'
import { feature } from '../feature'
import { machines } from '../features/production/machines'
import { moveProcess, processes, qualityChecks } from '../features/production/orderSteps'
import { completeOrder, makeOrder, moveOrder } from '../features/production/orders'
import { convertPlan, movePlan, planItems, productionPlans } from '../features/production/plans'
import { recipes } from '../features/production/recipes'
import { addProduct, products } from '../features/products/products'
import { bookDocument } from '../features/stock/stockBooking'
import type { Tenant } from '../people'
// Imported first: production follows the purchases and sales of its materials.
import './purchasing'

const STAFF = 'Selin Aydın'

/** An hour of a day: `at(-3, 8)` is 08:00 three days ago. */
const at = (days: number, hour: number) => `${dayIn(days)}T${String(hour).padStart(2, '0')}:00`

function seedProducts(tenant: Tenant) {
  const food = { categoryId: 'food', vatRate: 1 }
  // Returns only the id, which is all that recipes and stock lines need.
  const add = (name: string, unit: string, purchasePrice: number, salePrice: number) =>
    addProduct(tenant, { ...food, name, unit, purchasePrice, salePrice }).id
  const made = {
    jam: add('Vişne Reçeli 380 g', 'Adet', 66, 129.9),
    spread: add('Zeytin Ezmesi', 'Kg', 210, 349.9),
    biscuits: add('Un Kurabiyesi 500 g', 'Paket', 58, 109.9),
  }
  const bought = { cherries: add('Vişne', 'Kg', 60, 84.9), jars: add('Boş Kavanoz 380 ml', 'Adet', 9.5, 17.5) }
  // Opening stock for the jam. Its two finished orders and the running one plan 90 jars, which by
  // the recipe take 36 kg of cherries before waste and 90 empty jars, within the 80 and 200 booked
  // here.
  const lines = [
    { productId: bought.cherries, quantity: 80, unitPrice: 60 },
    { productId: bought.jars, quantity: 200, unitPrice: 9.5 },
  ]
  // Earlier than the oldest order, which starts 45 days ago, so the materials are there before
  // production uses them.
  const documentDate = dayIn(-50)
  bookDocument(tenant, { documentType: StockDocumentType.AdjustmentIn, documentDate, description: 'Sayım', lines })
  // Finds a product seeded elsewhere by the start of its name and takes the first match. Throwing
  // stops the seeding at once, where a recipe with an undefined material would fail later and less
  // clearly.
  const known = (name: string) => {
    const product = products(tenant).all.find(other => other.name.startsWith(name))
    if (!product) throw new Error(`No product "${name}"`)
    return product.id
  }
  return { ...made, ...bought, sugar: known('Toz Şeker'), olives: known('Siyah Zeytin'), oil: known('Sızma') }
}

function seedRecipes(tenant: Tenant, ids: ReturnType<typeof seedProducts>) {
  // Waste is a percentage on top of the quantity and is zero unless given.
  const line = (productId: string, quantity: number, unit: string, wastePercentage = 0) => ({
    productId,
    quantity,
    unit,
    wastePercentage,
    notes: '',
  })
  // Quantities are for one batch of 10 jars. An order for 20 therefore needs 8 kg of cherries
  // before the 5 percent waste, 6 packs of sugar and 20 jars.
  const jam = recipes(tenant).add({
    code: 'REC-001',
    name: 'Vişne Reçeli',
    productId: ids.jam,
    outputQuantity: 10,
    status: BomStatus.Active,
    estimatedTime: 90,
    laborCost: 150,
    overheadCost: 40,
    lines: [line(ids.cherries, 4, 'Kg', 5), line(ids.sugar, 3, 'Adet'), line(ids.jars, 10, 'Adet')],
  })
  const spread = recipes(tenant).add({
    code: 'REC-002',
    name: 'Zeytin Ezmesi',
    productId: ids.spread,
    outputQuantity: 5,
    outputUnit: 'Kg',
    version: 'v2',
    status: BomStatus.Active,
    estimatedTime: 45,
    laborCost: 80,
    overheadCost: 25,
    lines: [line(ids.olives, 4.8, 'Kg', 8), line(ids.oil, 0.5, 'Adet')],
  })
  // Gets no status here, unlike the two active recipes, and is not returned, so no order or plan
  // below can be based on it.
  recipes(tenant).add({
    code: 'REC-003',
    name: 'Un Kurabiyesi (deneme)',
    productId: ids.biscuits,
    outputQuantity: 12,
    outputUnit: 'Paket',
    notes: 'Fırın süresi netleşince aktifleştirilecek.',
    lines: [line(ids.sugar, 2, 'Adet')],
  })
  return { jam, spread }
}

/**
 * Returns the id of the active kettle alone, the one machine that orders and plans are assigned
 * to. Its maintenance date lies 6 days back, so it shows as overdue, while the next machine's is 4
 * days ahead.
 */
function seedMachines(tenant: Tenant) {
  const add = (code: string, name: string, status: MachineStatus, hourlyRate: number, nextMaintenanceDate: string) =>
    machines(tenant).add({ code, name, status, hourlyRate, nextMaintenanceDate, capacity: 40, location: 'Mutfak' }).id
  const kettle = add('MK-001', 'Reçel Kazanı 60 lt', MachineStatus.Active, 120, dayIn(-6))
  add('MK-002', 'Vakum Makinesi', MachineStatus.InMaintenance, 35, dayIn(4))
  add('MK-003', 'Hamur Yoğurucu', MachineStatus.OutOfService, 50, dayIn(60))
  add('MK-004', 'Eski Konserve Kazanı', MachineStatus.Retired, 0, '')
  return kettle
}

function seedOrders(tenant: Tenant, { jam, spread }: ReturnType<typeof seedRecipes>, kettle: string) {
  // Plans the work for a single day, from 08:00 to 17:00, and leaves the order in its first state.
  // The caller moves it on with the returned id.
  const order = (recipe: typeof jam, plannedQuantity: number, day: number, details: { machineId?: string } = {}) =>
    makeOrder(tenant, {
      productId: recipe.productId,
      bomId: recipe.id,
      plannedQuantity,
      plannedStartDate: at(day, 8),
      plannedEndDate: at(day, 17),
      staffName: STAFF,
      ...details,
    })
  // Goes through the planned state first instead of jumping to work in progress. Only the second
  // move carries a time, 09:00 on the given day.
  const start = (id: string, day: number) => {
    moveOrder(tenant, id, OrderStatus.Planned)
    moveOrder(tenant, id, OrderStatus.InProgress, at(day, 9))
  }
  // Starts the order itself, so it takes a freshly made one; calling start before it would repeat
  // the moves. Work lasts from 09:00 to 12:00.
  const finish = (id: string, day: number, producedQuantity: number, wasteQuantity = 0) => {
    start(id, day)
    completeOrder(tenant, id, { producedQuantity, wasteQuantity, at: at(day, 12) })
  }
  finish(order(jam, 20, -45, { machineId: kettle }).id, -45, 20)
  // Kept in a variable because the failed check below needs its id. The 26 good jars and 4 wasted
  // ones add up to the 30 planned.
  const burnt = order(jam, 30, -24, { machineId: kettle })
  finish(burnt.id, -24, 26, 4)
  qualityChecks(tenant).add({
    orderId: burnt.id,
    checkName: 'Kıvam',
    expectedValue: '68 briks',
    actualValue: '74 briks',
    notes: 'Fazla kaynamış, ikinci kalite ayrıldı.',
    status: Result.Failed,
    checkDate: at(-24, 12),
    checkedBy: STAFF,
  })
  // Half a batch: the recipe yields 5 kg, so 2.5 kg take 2.4 kg of olives before waste.
  finish(order(spread, 2.5, -9).id, -9, 2.5)

  const running = order(jam, 40, -1, { machineId: kettle })
  start(running.id, -1)
  seedSteps(tenant, running.id)
  // Has to be started before it can be paused, so it passes through three moves in all.
  const paused = order(spread, 7.5, 0)
  start(paused.id, 0)
  moveOrder(tenant, paused.id, OrderStatus.Paused)
  moveOrder(tenant, order(jam, 50, 3).id, OrderStatus.Planned)
  moveOrder(tenant, order(jam, 10, -16).id, OrderStatus.Cancelled)
  // No move follows, so this order stays as makeOrder left it.
  order(spread, 5, 6)
}

/** One step in each status, and a check that passed. */
function seedSteps(tenant: Tenant, orderId: string) {
  const names = ['Vişneleri ayıkla', 'Kaynat', 'Kavanozla', 'Sıcak su banyosu']
  // Ids are taken by position, and the gap skips the third step, which stays in its first state.
  // Reordering the names would move the wrong steps. The planned durations are 30, 60, 90 and 120.
  const [sorted = '', boiled = '', , bath = ''] = names.map(
    (name, index) =>
      processes(tenant).add({ orderId, name, processOrder: index + 1, plannedDuration: 30 * (index + 1) }).id,
  )
  moveProcess(tenant, sorted, ProcessStatus.InProgress, at(-1, 9))
  moveProcess(tenant, sorted, ProcessStatus.Completed, at(-1, 10))
  // Boiling begins at 10:00, the hour at which the sorting above ends, and is left unfinished to
  // match the running order.
  moveProcess(tenant, boiled, ProcessStatus.InProgress, at(-1, 10))
  moveProcess(tenant, bath, ProcessStatus.Skipped)
  qualityChecks(tenant).add({
    orderId,
    checkName: 'Şeker oranı',
    status: Result.Passed,
    checkDate: at(-1, 10),
    checkedBy: STAFF,
  })
}

function seedPlans(tenant: Tenant, { jam, spread }: ReturnType<typeof seedRecipes>, machineId: string) {
  // Creates a plan of seven days with one item per recipe and returns its id. A first day of 12
  // gives an end 18 days from now.
  const plan = (name: string, firstDay: number) => {
    const { id } = productionPlans(tenant).add({
      name,
      planStartDate: at(firstDay, 8),
      planEndDate: at(firstDay + 6, 18),
      totalPlannedQuantity: 35,
      totalEstimatedCost: 3200,
    })
    const items = { planId: id, priority: Priority.Normal }
    planItems(tenant).add({ ...items, bomId: jam.id, productId: jam.productId, plannedQuantity: 30, unit: 'Adet' })
    const inKilos = { plannedQuantity: 2.5, unit: 'Kg', machineId }
    // The priority stands after the spread so that it replaces the normal one from the shared
    // fields.
    planItems(tenant).add({ ...items, ...inKilos, bomId: spread.id, productId: spread.productId, priority: 5 })
    return id
  }
  const done = plan('Otel siparişleri', 12)
  // The plan is made active before it is converted, and its items already exist by then, since
  // plan adds them before returning the id.
  movePlan(tenant, done, PlanStatus.Active)
  convertPlan(tenant, done, STAFF)
  movePlan(tenant, plan('Fuar siparişleri', -12), PlanStatus.Cancelled)
  movePlan(tenant, plan('Bu haftanın üretimi', 1), PlanStatus.Active)
  plan('Gelecek hafta', 8)
}

feature({
  seed({ restaurant }) {
    // The products are seeded first, as the argument is evaluated before the call. The recipes and
    // the kettle are then shared by plans and orders.
    const made = seedRecipes(restaurant, seedProducts(restaurant))
    const kettle = seedMachines(restaurant)
    seedPlans(restaurant, made, kettle)
    seedOrders(restaurant, made, kettle)
  },
})
