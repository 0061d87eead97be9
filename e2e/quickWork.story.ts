/*
 * Tests the till and the kitchen at the pace of people who press without waiting for the page.
 * `timeOf` tells when something appeared, and `pressQuickly` presses at a time counted from there,
 * so the delays don't depend on how fast the test itself runs. Answers are refused or slowed down
 * on the way, and the outcome is read from the page or from the service's own records.
 */
import { expect, test } from 'vitest'
import { wait } from '../renderer/utils/wait'
import { takeOrder } from '../stand-ins/service/demo/orders'
import { addProduct } from '../stand-ins/service/features/products/products'
import { CheckStatus, checks } from '../stand-ins/service/features/restaurant/checks'
import { createService } from '../stand-ins/service/service'
import { asksServer } from './answers'
import { pressQuickly, scan, timeOf } from './input'
import { openOffice } from './office'
import { button } from './steps'

const service = createService({ log: () => {} })
const { restaurant } = service.demo
const open = openOffice(service)

test('each scanned article is sold by a press as soon as its tile has been seen', async () => {
  const articles = ['Zımba', 'Delgeç', 'Cetvel']
  for (const [index, name] of articles.entries())
    addProduct(restaurant, { name, salePrice: 10, barcode: `869777700000${index}` })
  const page = await open('selin@ihlamur.test', '/pos')
  await page.getByRole('searchbox', { name: 'Ürün ara' }).waitFor()
  for (const [index, name] of articles.entries()) {
    // Not awaited yet: the watch has to be running before the scan, or a tile that appears at once
    // would be missed.
    const appears = timeOf(page, '[data-content-area] .grid > button', name)
    await scan(page, `869777700000${index}`)
    await pressQuickly(page, button(page, new RegExp(`^${name}`)), { times: 1, start: (await appears) + 300 })
  }
  // One quantity field for each article means that no press was lost or hit another article's
  // tile.
  await expect.poll(() => page.getByRole('textbox', { name: 'Adet' }).count()).toBe(articles.length)
})

test('a cashier who presses “Hızlı Satış” twice goes on typing in the search', async () => {
  const page = await open('selin@ihlamur.test', '/pos')
  await button(page, /^Ayran 1 lt/).click()
  await pressQuickly(page, button(page, 'Hızlı Satış'))
  // The keys go to the focused element, and nothing is clicked before, so the search must have the
  // focus by itself.
  await page.keyboard.type('bulgur')
  await expect.poll(() => page.getByRole('searchbox', { name: 'Ürün ara' }).inputValue()).toBe('bulgur')
})

test('a cook who presses again after a refusal sees the second refusal too', async () => {
  const page = await open('selin@ihlamur.test', '/kitchen')
  // Equally wide messages: the second one must be measured although the browser reports no new size.
  for (const refusal of ['Masa 12 kapalı', 'Masa 21 kapalı']) {
    service.next.answer(409, { error: refusal }, '/pos/orders/')
    await button(page, 'Masaya Servis Et').first().click()
    const message = page.getByText(refusal)
    // A message that is in the page but still fully transparent doesn't count as seen.
    await expect.poll(() => message.evaluate(toast => toast.checkVisibility({ opacityProperty: true }))).toBe(true)
  }
})

test.each([30, 400])('a cook marks one order after another, with answers after %i ms', async delay => {
  const page = await open('selin@ihlamur.test', '/kitchen')
  // Slows down the requests that `asksServer` picks out and lets the others pass at once. The
  // route outlives the reload below.
  await page.route('**', async route => {
    if (asksServer(route.request())) await wait(delay)
    await route.continue()
  })
  // These orders go straight into the service, so the page is reloaded to show them.
  for (let table = 1; table <= 10; table++) takeOrder(restaurant, `Bahçe ${table}`)
  await page.reload()
  const inKitchen = () => checks(restaurant).all.filter(({ orderStatus }) => orderStatus === CheckStatus.InKitchen)
  const cards = page.locator('article')
  await expect.poll(() => cards.count()).toBe(inKitchen().length)
  // The headings are the expected list: each press takes the first card, and `slice(1)` drops the
  // same one here.
  let waiting = await cards.locator('h2').allTextContents()
  for (let order = 0; order < 8; order++) {
    const leftAt = await timeOf(page, 'article', ...waiting)
    await pressQuickly(page, button(cards.first(), 'Masaya Servis Et'), { times: 1, start: leftAt + 450 })
    waiting = waiting.slice(1)
  }
  await timeOf(page, 'article', ...waiting)
  // Compares what the service still has in the kitchen with the headings left over. An order
  // marked twice, skipped or mistaken for its neighbour would make them differ. Both sides are
  // sorted because their order doesn't matter.
  expect(
    inKitchen()
      .map(({ documentNo }) => `#${documentNo}`)
      .sort(),
  ).toEqual(waiting.toSorted())
})
