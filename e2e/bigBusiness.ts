import { takeOrder } from '../stand-ins/service/demo/orders'
import { customers } from '../stand-ins/service/features/customers/customers'
import { addMenuItem, menuCategories } from '../stand-ins/service/features/menu/menu'
import { addProduct } from '../stand-ins/service/features/products/products'
import { restoTables } from '../stand-ins/service/features/restaurant/restoTables'
import { createService } from '../stand-ins/service/service'

/** A restaurant with a shop of 10,000 products and 3,000 customers, or a part of them. */
export function createBigBusiness(part = 1) {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  for (let number = 0; number < 10_000 * part; number++)
    addProduct(restaurant, { name: `Zeytin ${number}`, salePrice: 100 })
  for (let number = 0; number < 3000 * part; number++)
    customers(restaurant).add({ firstName: 'Ayşe', lastName: `Yılmaz ${number}`, phone: `0532 ${number}` })
  return service
}

/** The big business on an evening with 200 more occupied tables and 60 more dishes. */
export function createBusyEvening() {
  const service = createBigBusiness()
  const { restaurant } = service.demo
  const [{ zoneId } = { zoneId: '' }] = restoTables(restaurant).all
  const [category] = menuCategories(restaurant).all
  for (let number = 0; number < 200; number++) {
    const { name } = restoTables(restaurant).add({ zoneId, name: `Teras ${number}` })
    takeOrder(restaurant, name, { 'Izgara Köfte': 2, AYRAN: 2 })
  }
  for (let number = 0; number < 60; number++)
    addMenuItem(restaurant, { name: `Meze ${number}`, price: 100, categoryId: category?.id })
  return service
}

/** After this long without a new request, a page counts as waiting for answers. */
const SETTLED_MS = 2500

/**
 * Makes the server answer in rounds: first all requests sent at once, then all that these answers caused, and so on.
 * Returns the function that reads the number of rounds, which is the same on a slow computer.
 */
export function answerInRounds(service: ReturnType<typeof createService>) {
  const handle = service.handle.bind(service)
  const waiting: (() => void)[] = []
  let timer: NodeJS.Timeout | undefined
  let rounds = 0
  const endRound = () => {
    rounds++
    for (const release of waiting.splice(0)) release()
  }
  service.handle = async request => {
    // No screen waits for the health check.
    if (request.url.endsWith('/health')) return handle(request)
    clearTimeout(timer)
    timer = setTimeout(endRound, SETTLED_MS)
    await new Promise<void>(resolve => waiting.push(resolve))
    return handle(request)
  }
  return () => rounds
}
