/*
 * Checks that hasty input does what the user meant: a press counts unless something else has just
 * come under the pointer, and typing, scanning and stepping back lose nothing. The tests share one
 * service, so records changed by one stay changed for the next. Some work on the program's own
 * pages; others lay plain buttons over the page with `openRows`, alter them with `changeRows` and
 * read from an output which presses got through. `settle` separates the hasty presses from those
 * that must count.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { HotelReservationStatus } from '../renderer/services/enums/hotel'
import { ProductionPlanStatus } from '../renderer/services/enums/production'
import { wait } from '../renderer/utils/wait'
import { charges, reservations } from '../stand-ins/service/features/hotel/records'
import { productionPlans } from '../stand-ins/service/features/production/plans'
import { createService } from '../stand-ins/service/service'
import { BETWEEN_MS, pressQuickly, scan } from './input'
import { openOffice } from './office'
import { button, dialog, goTo, openPanel, rowOf, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant } = service.demo
const open = openOffice(service)

/** Waits until every effect of the last press shows, and a press on what has opened counts. */
const settle = () => wait(700)

test('the second press of a double click has no unwanted effect', async () => {
  // Looks the stay up anew at each call, so that a later call sees the status after the presses.
  const stayOf = (guest: string) => reservations(restaurant).getBy({ guestName: guest })
  const page = await open('selin@ihlamur.test', `/hotel/reservations/${stayOf('Melis Güner').id}`)

  await pressQuickly(page, button(page, 'Giriş Yap'))
  await button(page, 'Çıkış Yap & Hesabı Kapat').waitFor()
  // Absence can only be checked after a pause: a count of 0 would also hold just before an
  // unwanted question opens.
  await settle()
  await expect.poll(() => page.getByRole('alertdialog').count()).toBe(0)
  expect(stayOf('Melis Güner').status).toBe(HotelReservationStatus.CheckedIn)

  await goTo(page, `/hotel/reservations/${stayOf('Levent Soylu').id}`)
  const before = charges(restaurant).all.length
  // The first press opens the question, and the second must neither close it nor answer it.
  await pressQuickly(page, button(rowOf(page, /Maden suyu/), 'Sil'))
  const question = page.getByRole('alertdialog')
  await see(question, 'Maden suyu (90,00 ₺) hesaptan silinsin mi?')
  await settle()
  await pressQuickly(page, button(question, 'Sil'))
  await see(page, 'Harcama silindi')
  // Exactly one charge is gone, although "Sil" was pressed twice in the question as well.
  expect(charges(restaurant).all.length).toBe(before - 1)

  await page.getByLabel('Ürün ara').fill('ayran')
  const dish = page.getByRole('button', { name: /^Ayran/ }).first()
  await dish.waitFor()
  // A list that has just come takes no press.
  await settle()
  // The opposite case: the tile stays where it is, so repeated presses are meant and all three
  // count.
  await pressQuickly(page, dish, { times: 3 })
  await see(dish, 'Sepette 3')

  await goTo(page, '/rentacar/reservations')
  await pressQuickly(page, page.getByRole('button', { name: /Taslak/ }).first())
  await settle()
  await button(dialog(page, /^ARK-/), 'Onayla').waitFor()

  await goTo(page, '/rentacar/pricing')
  await button(page, 'Yeni Tarife Planı').click()
  const tiers = page.getByRole('listitem', { name: /kademe/ })
  for (let count = 1; count <= 3; count++) {
    await button(page, 'Kademe Ekle').click()
    // Waits for the new tier before the next press, so that three separate presses surely give
    // three tiers.
    await expect.poll(() => tiers.count()).toBe(count)
  }
  await settle()
  // Removing the first tier moves the second one's button under the pointer. One of the three
  // tiers may go, not two.
  await pressQuickly(page, button(tiers.first(), 'Kaldır'))
  await settle()
  await expect.poll(() => tiers.count()).toBe(2)
  await button(page, 'İptal').click()

  await goTo(page, '/pos')
  await pressQuickly(page, button(page, /^Müşteri/))
  await settle()
  // Filling the field works only if the second press hasn't closed the list again.
  await page.getByRole('combobox', { name: 'Ara', exact: true }).fill('ayşe')

  await goTo(page, '/production-plans')
  await rowOf(page, /Gelecek hafta/)
    .getByRole('button', { name: 'Gelecek hafta' })
    .click()
  await button(page, 'Aktifleştir').waitFor()
  await settle()
  await pressQuickly(page, button(page, 'Aktifleştir'))
  await button(page, 'İş Emrine Dönüştür (2)').waitFor()
  await settle()
  // The second press must not have acted on whatever took the button's place, so the plan is
  // active and no further.
  expect(productionPlans(restaurant).getBy({ name: 'Gelecek hafta' }).status).toBe(ProductionPlanStatus.Active)
})

/** Shows buttons with the numbers of their rows above the page. `pressed` gets the text of each pressed one. */
async function openRows(rows: number, place = 'start') {
  const page = await open('selin@ihlamur.test')
  await page.evaluate(
    ([rows, place]) => {
      const list = document.createElement('ul')
      // Lies above the program's page and takes its presses. With `start` the rows hang from the
      // top and an added row pushes later ones down; with `end` they stand on the bottom and an
      // added row pushes earlier ones up.
      list.style.cssText = `position: fixed; inset: 0; z-index: 99; display: grid; place-content: ${place}`
      for (let row = 1; row <= rows; row++)
        list.innerHTML += `<li><button style="width: 200px; height: 40px">${row}</button></li>`
      // An output has the role "status", by which the returned locator finds it. It must directly
      // follow the list, because `changeRows` recognises the list by that.
      const pressed = document.createElement('output')
      // One handler on the list also serves rows that are added later.
      list.onclick = ({ target }) => target instanceof HTMLButtonElement && pressed.append(target.textContent)
      document.body.append(list, pressed)
    },
    [rows, place] as const,
  )
  await settle()
  return { page, pressed: page.getByRole('status').last() }
}

/**
 * As large as the buttons of `openRows`, so that a new row moves its neighbours by a full row.
 */
const ROW = '<button style="width: 200px; height: 40px">N</button>'
/**
 * The content of the new row, and whether it goes before the row at the index or replaces it.
 * Empty content adds nothing, so that "instead" then only removes.
 */
const CHANGES = {
  row: [ROW, 'before'],
  notice: ['<p style="height: 40px">Bağlantı yok</p>', 'before'],
  nextStep: [ROW, 'instead'],
  removal: ['', 'instead'],
} as const

/** Changes the list of `openRows` at an index, and returns the time of the change once it has been drawn. */
const changeRows = (page: Page, change: keyof typeof CHANGES, at = 0) =>
  page.evaluate(
    async ([[content, place], index]) => {
      const list = document.querySelector('ul:has(+ output)')
      // An index just past the end gives null, and `insertBefore` then appends. The case with one
      // row and index 1 relies on this.
      const next = list?.children[index] ?? null
      const row = document.createElement('li')
      row.innerHTML = content
      if (content) list?.insertBefore(row, next)
      if (place === 'instead') next?.remove()
      // Noted before the wait for the frames, so that callers time their presses from the change
      // itself.
      const changedAt = Date.now()
      // The change is drawn after the first frame's callbacks, on a busy machine much later.
      for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
      return changedAt
    },
    [CHANGES[change], at] as const,
  )

// `press` names one button per character, and `atOnce` holds those that count right after the
// change. With 3 rows and a new one on top, the list reads N, 1, 2, 3: the early presses on N, 1
// and 2 give nothing, the later ones "N12". With 7 rows and a new one at index 1, row 1 stays in
// place and counts both times, which gives "11".
test.each<{ rows: number; change: keyof typeof CHANGES; at: number; press: string; atOnce: string; place?: string }>([
  // The new row, and two of those that it has moved.
  { rows: 3, change: 'row', at: 0, press: 'N12', atOnce: '' },
  // The last row of a longer list.
  { rows: 6, change: 'row', at: 0, press: 'N15', atOnce: '' },
  // A row above the new one.
  { rows: 7, change: 'row', at: 1, press: '1', atOnce: '1' },
  // A row that has moved up to where nothing was.
  { rows: 1, change: 'row', at: 1, press: '1', atOnce: '1', place: 'end' },
  { rows: 3, change: 'notice', at: 0, press: '12', atOnce: '' },
  { rows: 3, change: 'removal', at: 0, press: '23', atOnce: '' },
  // A late answer has put the next step in place of a button.
  { rows: 1, change: 'nextStep', at: 0, press: 'N', atOnce: '' },
])('a press counts at once unless another row was there: $rows rows, then a $change', async options => {
  const { rows, change, at, press, atOnce, place } = options
  const { page, pressed } = await openRows(rows, place)
  const pressEach = async (start: number) => {
    for (const name of press) await pressQuickly(page, button(page, name), { times: 1, start })
  }
  // The first round comes as soon after the change as a quick second press would; the round after
  // `settle` must count in full.
  await pressEach((await changeRows(page, change, at)) + BETWEEN_MS)
  await settle()
  await pressEach(Date.now())
  await expect.poll(() => pressed.textContent()).toBe(atOnce + press)
})

test('an impatient press does nothing on the row behind the dialog that a late answer has closed', async () => {
  const { page, pressed } = await openRows(1)
  // Covers the rows with its higher `z-index`. The handle lets the test remove it later at a
  // moment of its own choosing.
  const dialog = await page.evaluateHandle(() => {
    const dialog = document.createElement('div')
    dialog.style.cssText = 'position: fixed; inset: 0; z-index: 100'
    dialog.innerHTML = '<button style="width: 200px; height: 40px">Kaydet</button>'
    return document.body.appendChild(dialog)
  })
  // The button has no handler. Removing the dialog below plays the part of the late answer.
  await pressQuickly(page, button(page, 'Kaydet'), { times: 1 })
  await settle()
  const closedAt = await dialog.evaluate(shown => {
    shown.remove()
    return Date.now()
  })
  await pressQuickly(page, button(page, '1'), { times: 1, start: closedAt + BETWEEN_MS })
  await settle()
  await pressQuickly(page, button(page, '1'), { times: 1 })
  // The early press on the uncovered row is dropped and the later one counts; "11" would mean that
  // both got through.
  await expect.poll(() => pressed.textContent()).toBe('1')
})

test('a finger presses no row that has moved below it', async () => {
  const { page, pressed } = await openRows(3)
  const { x = 0, y = 0 } = (await button(page, '2').boundingBox()) ?? {}
  // Touches are sent through the browser's own protocol, because the list has to change between
  // the finger's touch and its release. A ready-made tap would do both in one go.
  const finger = await page.context().newCDPSession(page)
  const touch = () =>
    finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 9, y: y + 9 }] })
  const release = () => finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await touch()
  // The finger is on row 2. The new row pushes the others down, so that row 1 is below the finger
  // when it lifts.
  await changeRows(page, 'row')
  await release()
  await settle()
  // The same spot again, now without a change in between: this touch presses row 1, and its "1"
  // must be the only one.
  await touch()
  await release()
  await expect.poll(() => pressed.textContent()).toBe('1')
})

test('quick typing loses no key, and a key that is held down counts once', async () => {
  const page = await open('selin@ihlamur.test')
  await page.evaluate(() => {
    const keypad = document.createElement('div')
    keypad.style.cssText = 'position: fixed; inset: 0 auto auto 0; z-index: 99; display: flex'
    const typed = document.createElement('output')
    for (const digit of '123') {
      const key = Object.assign(document.createElement('button'), { textContent: digit })
      // The width of a key is also the distance to the next one, which the quick presses below
      // rely on.
      key.style.width = '20px'
      key.onclick = () => typed.append(digit)
      keypad.append(key)
    }
    keypad.append(typed)
    document.body.append(keypad)
  })
  const typed = page.getByRole('status').last()
  // The second press lands 20 px further right, on key 2. Together with the two presses on key 3
  // this gives "1233".
  await pressQuickly(page, button(page, '1'), { right: 20 })
  await pressQuickly(page, button(page, '3'))
  await expect.poll(() => typed.textContent()).toBe('1233')

  await button(page, '2').focus()
  // Without a release in between, the second and third key-down are repeats. Only one "2" may be
  // added.
  for (let repeat = 0; repeat < 3; repeat++) await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await expect.poll(() => typed.textContent()).toBe('12332')
})

test('a step back asks before it leaves a half-filled page', async () => {
  const page = await open('selin@ihlamur.test')
  await openPanel(page)
  // Visited first, so that there is a page to step back to.
  await goTo(page, '/customers')
  await goTo(page, '/salon-profile')
  const directions = page.getByLabel('Adres Tarifi')
  await directions.fill('Fırının yanı')
  // Returns at once and leaves the question open for the next step, without waiting for a page to
  // load.
  const stepBack = () => page.evaluate(() => history.back())
  // The address alone could look right while the history has gained or lost an entry, so the
  // position and the length are compared too.
  const place = () => page.evaluate(() => [location.hash, navigation.currentEntry?.index, navigation.entries().length])
  const before = await place()

  await stepBack()
  await button(page, 'Kal').click()
  expect(await place()).toEqual(before)
  await expect.poll(() => directions.inputValue()).toBe('Fırının yanı')

  await stepBack()
  await button(page, 'Ayrıl').click()
  await expect.poll(() => page.url()).toMatch(/#\/customers$/)
  await page.goForward()
  // The form is reached again through the history, and must not bring back the text that the user
  // chose to give up.
  await expect.poll(() => directions.inputValue()).not.toBe('Fırının yanı')
})

test('a scanned article is sold by presses on its tile, and the next code changes nothing in the cart', async () => {
  const page = await open('selin@ihlamur.test', '/pos')
  const search = page.getByRole('searchbox', { name: 'Ürün ara' })
  const tea = button(page, /^Rize Çayı/)
  await tea.waitFor()
  await scan(page, '8690000000017')
  // Once the other article's tile is gone, the list is known to show the result of the scan.
  await button(page, /^Ayran/).waitFor({ state: 'detached' })
  await settle()
  await pressQuickly(page, tea, { times: 3 })
  const quantity = page.getByRole('textbox', { name: 'Adet' })
  await expect.poll(() => quantity.inputValue()).toBe('3')

  // Places where the focus may be when the next code is scanned. The digits must reach the search
  // field from all of them, even from the quantity field, which would accept them itself.
  const controls = [button(page, 'Nakit'), quantity, page.getByLabel('Kasa', { exact: true }), button(page, /: artır$/)]
  for (const [index, control] of controls.entries()) {
    // A different code in each round, from 8690000000100 to 8690000000103, so that the text left
    // by the round before can't pass for the new one.
    const code = `869000000010${index}`
    await control.focus()
    await scan(page, code)
    await expect.poll(() => search.inputValue()).toBe(code)
    await expect.poll(() => quantity.inputValue()).toBe('3')
  }
})
