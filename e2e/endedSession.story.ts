/*
 * Plays the end of a session in the running program and checks what becomes of the cart and of a
 * sale already sent. The number of booked checks is read straight from the service, beside what
 * the screen says. The first test is one chain: the cart survives a new sign-in by its user, a
 * sale sent as the session ends is booked after the next sign-in, and after a kill another user
 * finds an empty cart. The second holds a sale's request back in the browser until somebody else
 * has signed in.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { checks } from '../stand-ins/service/features/restaurant/checks'
import { startProgram } from './program'
import { button, keptNames, openPage, openPanel, see, signIn } from './steps'

const cartOf = (page: Page) => page.getByRole('region', { name: 'Sepet' })

async function openCounter(page: Page) {
  await openPanel(page)
  await openPage(page, 'Satış & Sipariş', 'Anlık Satış')
  await cartOf(page).waitFor()
}

async function takeAyran(page: Page) {
  await page.getByRole('button', { name: /^Ayran 1 lt/ }).click()
  await cartOf(page).getByText('Sepet (1)').waitFor()
}

test('an ended session leaves its cart to the same user only, and loses no sale', async () => {
  const first = await startProgram()
  const { page, server } = first
  const { sessions, demo } = server.service
  const { owner, staff } = demo.people
  // Counts anew at each call, so that it can also be polled.
  const booked = () => checks(demo.restaurant).all.length
  const before = booked()
  /** Ends the session when the page requests `address`. If it ended earlier, an automatic request would notice it. */
  const endWith = (address: RegExp) =>
    page.route(
      address,
      route => {
        // The session ends before this request goes on, so the request itself is the first to meet
        // the ended session. The route works once: requests after the next sign-in must not end
        // that session too.
        sessions.endWhere(() => true)
        return route.continue()
      },
      { times: 1 },
    )
  const endByLookingElsewhere = async () => {
    // The route must be in place before the page opens, because opening it sends the awaited
    // request.
    await endWith(/stock-documents/)
    await openPage(page, 'Satış & Sipariş', 'POS Satışları')
    await see(page, 'Oturum süreniz sona erdi. Lütfen tekrar giriş yapın.')
  }

  await signIn(page, owner.email)
  await openCounter(page)
  await takeAyran(page)
  await endByLookingElsewhere()
  await signIn(page, owner.email)
  await openCounter(page)
  await cartOf(page).getByText('Sepet (1)').waitFor()

  await endWith(/complete-sale/)
  await button(cartOf(page), 'Hızlı Satış').click()
  await see(page, 'İşlem, onu yapan kullanıcı bu bilgisayarda giriş yapınca gönderilecek.')
  // The sale is only kept on this computer so far. It is booked after the sign-in below, without
  // another press of the button.
  expect(booked()).toBe(before)
  await signIn(page, owner.email)
  await expect.poll(booked).toBe(before + 1)
  await openCounter(page)
  await cartOf(page).getByText('Sepet boş').waitFor()

  await takeAyran(page)
  // Without this wait, the kill could come before the cart is stored, and the empty cart below
  // would prove nothing.
  await expect.poll(() => keptNames(page)).toContain('kept:open-sales')
  await endByLookingElsewhere()
  await first.kill()
  const { page: later } = await startProgram({ after: first })
  await signIn(later, staff.email)
  await openCounter(later)
  await cartOf(later).getByText('Sepet boş').waitFor()
  expect(booked()).toBe(before + 1)
})

test('a sale that is held up while its cashier signs out waits for the cashier, and the owner can read it', async () => {
  const { page, server } = await startProgram()
  const { restaurant, people } = server.service.demo
  const { owner, staff } = people
  const before = checks(restaurant).all.length
  await signIn(page, staff.email)
  await openCounter(page)
  await takeAyran(page)
  // The promise runs its function at once, so `release` is already the real one when the route is
  // set.
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route(/complete-sale$/, async route => {
    await released
    await route.continue()
  })
  await button(cartOf(page), 'Hızlı Satış').click()
  let asked = ''
  // Playwright dismisses dialogs that have no listener, so this one must be there before the
  // click.
  page.once('dialog', question => {
    asked = question.message()
    question.accept()
  })
  await button(page, 'Çıkış Yap').click()
  await signIn(page, owner.email)
  expect(asked.split('\n').slice(0, 2)).toEqual([
    'Gönderilmeyen iş silinecek: Anlık Satış.',
    'Son işleme henüz yanıt gelmedi.',
  ])
  // The held request goes on only now, when the owner is signed in instead of the cashier who made
  // the sale.
  release()
  await see(page, 'İşlem, onu yapan kullanıcı bu bilgisayarda giriş yapınca gönderilecek.')
  await see(page, /^Bu bilgisayarda başka kullanıcıların 1 ödeme veya siparişi bekliyor/)
  await openPanel(page)
  await page.getByRole('link', { name: 'Sistem Ayarları' }).click()
  await page.getByRole('link', { name: /^Ağ Ayarları/ }).click()
  await button(page, 'Bekletilen (başka oturum) işlemleri göster').click()
  await see(page, /^1 × Ayran 1 lt/)
  // The owner can read the waiting sale, but that doesn't book it.
  expect(checks(restaurant).all).toHaveLength(before)
  await button(page, 'Çıkış Yap').click()
  await signIn(page, staff.email)
  await expect.poll(() => checks(restaurant).all.length).toBe(before + 1)
})
