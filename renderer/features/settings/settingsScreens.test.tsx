/*
 * Drives the settings page as a user would, against a simulated service. The tests change the
 * service's records directly to play a colleague who saves at the same time, and use service.next
 * to plan a failed, lost or odd answer for a path. They then check both the stored record and what
 * the page shows. A planned answer must be set before the action that triggers the request.
 */
import { cleanup, screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useAuthStore } from '@/services/session'
import { LOST_ANSWER, openScreen, seeChangedFigures } from '@/testScreen'
import { menuSite } from '../../../stand-ins/service/features/menu/menuSite'
import { restoOrderSettings } from '../../../stand-ins/service/features/restaurant/restoOrderSettings'
import { moduleSettings } from '../../../stand-ins/service/features/shell/modules'
import { orderAutomation } from '../../../stand-ins/service/features/trade/orderAutomation'
import { createService } from '../../../stand-ins/service/service'

/**
 * Cards are found by pattern because their accessible name also holds the current state, such as
 * "Kapalı" after the title.
 */
const card = (name: RegExp) => screen.findByRole('button', { name })
const button = (name: string) => screen.findByRole('button', { name })

// Covers both forms that send the shop's flag along with a field of their own: online booking,
// then the shop's review setting.
test('a shop that a colleague closed stays closed, whatever is saved beside it', async () => {
  const { user, service } = await openScreen('/settings')
  const { restaurant } = service.demo
  await user.click(await card(/^Online Randevu/))
  await user.click(await screen.findByRole('switch', { name: 'Online Randevu' }))
  // Changed behind the page's back, after it has loaded: a save that sent the flag as first read
  // would open the shop again.
  restaurant.isOnlineSalesEnabled = false
  service.next.answer(500, {}, '/settings/online-booking')
  await user.click(await button('Kaydet'))
  await screen.findByRole('alert')
  // The failed save must have stored nothing. The next click then repeats it from the same open
  // form.
  expect(menuSite(restaurant).single.isOnlineBookingEnabled).toBe(false)
  await user.click(await button('Kaydet'))
  await screen.findByText('Online randevu ayarları kaydedildi')
  expect([menuSite(restaurant).single.isOnlineBookingEnabled, restaurant.isOnlineSalesEnabled]).toEqual([true, false])

  // Opens the shop again, so that the second form starts with a flag that is about to become
  // outdated.
  restaurant.isOnlineSalesEnabled = true
  await user.click(await card(/^Online Ürün Satışı/))
  const reviews = await screen.findByRole('switch', { name: 'Yorumları yayınlamadan önce onayla' })
  restaurant.isOnlineSalesEnabled = false
  // This switch saves at once, without a Kaydet button, so the colleague's change has to come
  // before the click.
  await user.click(reviews)
  await screen.findByText(/onayınızı bekleyecek/)
  expect([menuSite(restaurant).single.productReviewPreModeration, restaurant.isOnlineSalesEnabled]).toEqual([
    true,
    false,
  ])
  // The session must learn of the closed shop too, although the user saved another field. It may
  // be updated a little after the message appears, hence the wait.
  await waitFor(() => expect(useAuthStore.getState().tenant?.isOnlineSalesEnabled).toBe(false))
})

test('a shop that opens isn’t taken for closed because the server answers null', async () => {
  // Created before the page opens, because the shop must already be closed when the page first
  // reads it.
  const service = createService({ log: () => {} })
  service.demo.restaurant.isOnlineSalesEnabled = false
  const { user } = await openScreen('/settings', { service })
  await user.click(await card(/^Online Ürün Satışı/))
  // A successful answer whose flag is null says nothing about the shop, so the session must keep
  // the value that was just switched on.
  service.next.answer(200, { isOnlineSalesEnabled: null }, '/settings/online-sales')
  await user.click(await screen.findByRole('switch', { name: 'Online Ürün Satışı' }))
  await screen.findByText('Online ürün satışı açıldı')
  expect(useAuthStore.getState().tenant?.isOnlineSalesEnabled).toBe(true)
})

test('a setting that can’t be read doesn’t look switched off, and its form doesn’t open', async () => {
  const service = createService({ log: () => {} })
  // Planned before the page opens, since the card reads the settings as soon as it is shown.
  service.next.answer(500, {}, '/settings/order-automation')
  const { user } = await openScreen('/settings', { service })
  await card(/^Sipariş Otomatik Süreçler.*Ayarlar yüklenemedi/)
  // The first failure is used up by the card, so opening the form needs one of its own. The retry
  // then gets a normal answer.
  service.next.answer(500, {}, '/settings/order-automation')
  await user.click(await card(/^Sipariş Otomatik Süreçler/))
  await user.click(await button('Tekrar Dene'))
  await screen.findByRole('switch', { name: 'Otomatik Fatura' })

  // The settings that were read before must not be shown.
  await user.keyboard('{Escape}')
  // Now the card shows a state that was read successfully, but the form's fresh read fails: it
  // must offer a retry and not the switches from the earlier read.
  service.next.answer(500, {}, '/settings/order-automation')
  await user.click(await card(/^Sipariş Otomatik Süreçler.*Kapalı/))
  await button('Tekrar Dene')
  // A query that returns null instead of throwing is needed to prove absence. It comes after the
  // retry button has appeared, when the dialog has settled.
  expect(screen.queryByRole('switch')).toBeNull()
})

test('an automatic stage whose saving got no answer can be switched off again', async () => {
  const { user, service } = await openScreen('/settings')
  await user.click(await card(/^Sipariş Otomatik Süreçler/))
  const approval = await screen.findByRole('switch', { name: 'Otomatik Onay' })
  await user.click(approval)
  const path = '/settings/order-automation'
  // The settings are read, saved without an answer, and can't be read again.
  service.next.hold(path)()
  // These two calls concern the requests after the first read, so their order has to follow the
  // order of the requests.
  service.next.drop(path)
  service.next.lose(path)
  await user.click(await button('Kaydet'))
  await screen.findByText(LOST_ANSWER)
  const stored = orderAutomation(service.demo.restaurant)
  // The service did store the change, although the page never heard of it.
  expect(stored.single.autoApproveOrder).toBe(true)

  // The form was opened with this stage off, so off is again its first value. The save must be
  // sent nevertheless, because the service now holds on.
  await user.click(approval)
  await user.click(await button('Kaydet'))
  await screen.findByText('Sipariş otomasyon ayarları kaydedildi')
  expect(stored.single.autoApproveOrder).toBe(false)
})

test('an automatic stage is never left on without the earlier ones that a colleague has just switched off', async () => {
  const { user, service } = await openScreen('/settings')
  const stored = orderAutomation(service.demo.restaurant).single
  // A copy, because Object.assign below changes the stored record itself; it keeps the original
  // values for the colleague's change and the final comparison.
  const off = { ...stored }
  Object.assign(stored, { autoApproveOrder: true, autoShipOrder: true })
  await user.click(await card(/^Sipariş Otomatik Süreçler/))
  // Chosen while the two earlier stages still look switched on.
  await user.click(await screen.findByRole('switch', { name: 'Otomatik Fatura' }))
  // The colleague takes those stages back while the form is open, so saving it as it stands would
  // leave invoicing on alone.
  Object.assign(stored, off)
  await user.click(await button('Kaydet'))
  await seeChangedFigures()
  // Switching shipping on after the notice brings approval with it, while invoicing must end at
  // its original value.
  await user.click(await screen.findByRole('switch', { name: 'Otomatik Kargo / Teslim' }))
  await user.click(await button('Kaydet'))
  await screen.findByText('Sipariş otomasyon ayarları kaydedildi')
  expect(stored).toEqual({ ...off, autoApproveOrder: true, autoShipOrder: true })
})

test('a new sound leaves the restaurant’s way of taking orders alone', async () => {
  const { user, service } = await openScreen('/settings')
  const settings = restoOrderSettings(service.demo.restaurant).single
  // Set after the page has opened: an upload that sent back a whole record read earlier would undo
  // it.
  settings.mode = 'customer'
  await user.click(await card(/^Yeni Sipariş Bildirim Sesi/))
  await button('Ses Yükle')
  // The file input is looked up by selector in the open dialog. If it were missing, the upload
  // would be skipped and the wait for the success message would fail.
  const field = screen.getByRole('dialog').querySelector<HTMLInputElement>('input[type=file]')
  if (field) await user.upload(field, new File(['ding'], 'zil.mp3', { type: 'audio/mpeg' }))
  await screen.findByText('Bildirim sesi güncellendi.')
  expect(settings).toMatchObject({
    mode: 'customer',
    orderNotificationSoundUrl: expect.stringMatching(/notification-sounds.*mp3$/),
  })
  await card(/^Yeni Sipariş Bildirim Sesi.*Özel ses yüklendi/)
})

test('refused modules stay chosen; saved ones count on the card', async () => {
  const { user, service } = await openScreen('/settings')
  // A function and not a number, so that it counts the stored modules at the time of the call.
  const enabled = () => moduleSettings(service.demo.restaurant).all.filter(({ isEnabled }) => isEnabled).length
  await user.click(await card(/^Aktif Modüller/))
  await user.click(await screen.findByRole('button', { name: /^Salon/ }))
  service.next.answer(409, { error: 'Bekleyen siparişler var.' }, '/settings/modules')
  await user.click(await button('Kaydet'))
  await screen.findByText('Bekleyen siparişler var.')
  // Saved again without choosing the preset a second time, which works only if the refusal left
  // the choice in place.
  await user.click(await button('Kaydet'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // The core module and the one that only the platform switches stay.
  expect(enabled()).toBe(16 + 2)
  // The card must show the same 18 as the service holds.
  await card(/^Aktif Modüller ?18 \/ /)
})

test('the address opens the loyalty programme only where there is one', async () => {
  const { service } = await openScreen('/settings?panel=loyalty')
  await screen.findByRole('dialog', { name: 'Müşteri Sadakat Programı' })
  // Removes the first page with its dialog, which the last check would otherwise still find.
  cleanup()
  moduleSettings(service.demo.restaurant).getBy({ moduleKey: 'customers' }).isEnabled = false
  await openScreen('/settings?panel=loyalty', { service })
  // Waits until the modules have been counted. Before that, a missing dialog would prove nothing,
  // as the page might not yet know whether the module is on.
  await card(/^Aktif Modüller.*modül aktif/)
  expect(screen.queryByRole('dialog')).toBeNull()
})
