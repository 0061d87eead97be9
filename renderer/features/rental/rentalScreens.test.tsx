/*
 * Drives the rental screens as a user would, against a test service whose records the tests can
 * read and alter directly. Altering a record while a screen is open plays the part of a colleague
 * on another computer. Through service.next a test decides how a coming request to a path ends:
 * held back, answered with an error, or with its answer lost. Such a call has to come before the
 * click that sends the request, and the stored records are compared at the end.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { RentalDiscountType } from '@/services/enums/rentacar'
import { LOST_ANSWER, openScreen, readyButton, seeChangedFigures } from '@/testScreen'
import { dayIn } from '../../../stand-ins/service/days'
import { cashRegisters } from '../../../stand-ins/service/features/finance/moneyHolders'
import {
  onlineSettings,
  ratePlans,
  rentalCampaigns,
  rentals,
  vehicles,
} from '../../../stand-ins/service/features/rental/records'
import { balanceOf } from '../../../stand-ins/service/ledger'
import { createService } from '../../../stand-ins/service/service'

/**
 * Waits for the button and fails if more than one matches. Where a name occurs on several cards,
 * the tests use findAllByRole and take the first.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name })

test('a vehicle is promised only for the days that the server was asked about, and booked once', async () => {
  const { user, service } = await openScreen('/rentacar/reservations')
  const { restaurant } = service.demo
  // Counted before anything is booked, so that slice(before) at the end holds just the new
  // reservations.
  const before = rentals(restaurant).all.length
  await screen.findAllByText(/^ARK-/)
  await user.click(await button('Yeni Rezervasyon'))
  await user.click(await button(/^Müşteri/))
  await user.type(screen.getByRole('combobox', { name: 'Ara' }), 'nermin')
  await user.click(await screen.findByRole('option', { name: /Nermin Öztürk/ }))
  // Looks the field up on each call and leaves it with Tab, so that whatever the form does when
  // focus moves on has happened before the next step.
  const enter = async (label: RegExp, day: number) => {
    const field = screen.getByLabelText(label)
    await user.clear(field)
    await user.type(field, `${dayIn(day)}T10:00`)
    await user.tab()
  }
  await enter(/^Teslim Alma/, 60)
  await enter(/^Teslim Etme/, 62)

  // The same element is used until the end, so its disabled property always tells the current
  // state.
  const create = await button('Rezervasyon Oluştur')
  // Holds the answer about availability back until answer() is called, which leaves time to change
  // the days while the question is still open.
  const answer = service.next.hold('/rentacar/reservations/availability')
  await user.click(await button('Uygunluk Kontrolü'))
  // The open question was about days 60 to 62. From here on the form says 60 to 80.
  await enter(/^Teslim Etme/, 80)
  answer()
  await button('Uygunluk Kontrolü')
  // The late answer concerns days that are no longer in the form, so it must neither announce a
  // vehicle nor enable the booking.
  expect([create, screen.queryByText(/^Uygun/, { selector: 'p' })]).toEqual([
    expect.objectContaining({ disabled: true }),
    null,
  ])

  await user.click(await button('Uygunluk Kontrolü'))
  await screen.findByText(/^Uygun • \d+ araç müsait\.$/)
  // The vehicle is taken between check and booking. The refusal has to withdraw the earlier
  // promise, and the next booking needs a new check.
  service.next.answer(409, { error: 'Araç az önce kiralandı.' }, '/rentacar/reservations')
  await user.click(create)
  await screen.findByText('Araç az önce kiralandı.')
  expect(screen.queryByText(/^Uygun •/)).toBeNull()
  await user.click(await button('Uygunluk Kontrolü'))
  await screen.findByText(/^Uygun •/)
  // This time the answer gets lost, so the user can't know whether the booking went through and
  // clicks again without another check.
  service.next.drop('/rentacar/reservations')
  await user.click(create)
  await screen.findByText(LOST_ANSWER)
  await user.click(create)
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // Matching against an array compares its length too, so a second booking from the repeated click
  // would fail here. The drop-off on day 80 shows that the changed days were sent.
  expect(rentals(restaurant).all.slice(before)).toMatchObject([
    { customerName: 'Nermin Öztürk', pickupDateTime: `${dayIn(60)}T10:00`, dropoffDateTime: `${dayIn(80)}T10:00` },
  ])
})

test('vehicle classes that failed to load are fetched again for a new reservation', async () => {
  const service = createService({ log: () => {} })
  // Set before the screen opens, so that the first request for the classes is the one that fails.
  // Opening the class list in the new reservation must then bring the classes after all.
  service.next.answer(500, {}, '/rentacar/classes')
  const { user } = await openScreen('/rentacar/reservations', { service })
  await screen.findAllByText(/^ARK-/)
  await user.click(await button('Yeni Rezervasyon'))
  await user.click(await button(/^Araç Sınıfı/))
  await user.click(await screen.findByRole('option', { name: 'Ekonomik' }))
  await button(/^Araç Sınıfı.*Ekonomik$/)
})

test('a car that was chosen before the classes arrived stays chosen', async () => {
  const service = createService({ log: () => {} })
  // The classes stay on their way until answer() is called, while the user already works in the
  // form.
  const answer = service.next.hold('/rentacar/classes')
  const { user } = await openScreen('/rentacar/reservations', { service })
  await screen.findAllByText(/^ARK-/)
  await user.click(await button('Yeni Rezervasyon'))
  await user.click(await button(/^Araç Sınıfı/))
  // Enter is pressed while there are no classes to choose from yet.
  await user.type(screen.getByRole('combobox', { name: 'Ara' }), 'ekonomik{Enter}')
  await user.click(await button(/^Araç \(opsiyonel\)/))
  await user.click(await screen.findByRole('option', { name: /34 ABK 102/ }))
  answer()
  // After the classes have arrived, the form must show the class and still have the car, which a
  // late change of class could have cleared.
  await button(/^Araç Sınıfı.*Ekonomik$/)
  await button(/^Araç \(opsiyonel\).*34 ABK 102/)
})

test('a payment whose answer got lost is booked once', async () => {
  const { user, service } = await openScreen('/rentacar/reservations')
  const { restaurant } = service.demo
  // A function, so that each call reads the balance of the default cash register anew.
  const till = () => balanceOf(restaurant, cashRegisters(restaurant).getBy({ isDefault: true }).id)
  const before = till()
  // The list is never empty once findAllByRole resolves. The fallback to document.body only
  // satisfies the type of an indexed element.
  await user.click((await screen.findAllByRole('button', { name: /Onaylandı/ }))[0] ?? document.body)
  await user.click(await button('Ödeme Ekle'))
  await user.type(await screen.findByLabelText(/^Tutar/), '1250,5')
  // The answer to the payment is lost, and the user presses the same button again.
  service.next.drop('/rentacar/reservations')
  await user.click(await button('Ekle'))
  await screen.findByText(LOST_ANSWER)
  await user.click(await button('Ekle'))
  await waitFor(() => expect(screen.queryByRole('dialog', { name: 'Ödeme Ekle' })).toBeNull())
  // "1250,5" is typed with a decimal comma and means 1250.5. Had both clicks been booked, the
  // balance would have risen by 2501.
  expect(till()).toBe(before + 1250.5)
  await user.click(await button('İptal Et'))
  // The question before cancelling names the sum received, so the screen must have learnt of the
  // payment despite the lost answer.
  await screen.findByText(/ iptal edilsin mi\? Geri alınamaz\. 1\.250,50 TL alınmıştı\./)
})

test('an edited vehicle keeps the renter and the photos that it got meanwhile', async () => {
  const { user, service } = await openScreen('/rentacar/vehicles')
  const car = vehicles(service.demo.restaurant).getBy({ plate: '34 ABK 102' })
  const card = within((await screen.findByText('34 ABK 102')).closest('li') ?? document.body)
  // Changes the stored vehicle after the list was read, so the edit form opens while the card
  // still has the old status and mileage.
  Object.assign(car, { status: 1, currentKm: 40_000 })
  await user.click(card.getByRole('button', { name: 'Düzenle' }))
  await user.type(await screen.findByLabelText('Renk'), 'Gri')
  await user.type(screen.getByLabelText('Fotoğraflar'), 'https://a/on.jpg{Enter}')
  // Another photo is stored while the user's own is still unsaved.
  Object.assign(car, { photos: [{ url: 'https://a/arka.jpg' }] })
  await user.click(await button('Kaydet'))
  await screen.findByText('Araç güncellendi')
  expect(car).toMatchObject({ color: 'Gri', status: 1, currentKm: 40_000 })
  // Both photos must survive, the stored one first. Sending the form's list as it stands would
  // have lost it.
  expect(car.photos).toMatchObject([{ url: 'https://a/arka.jpg' }, { url: 'https://a/on.jpg' }])

  // Waits until the card shows the stored status. Otherwise the next step would start from an
  // outdated one for the wrong reason.
  await waitFor(() => expect(card.getByLabelText('Durum')).toHaveProperty('value', '1'))
  // Now the status itself changes unseen, and the user sets that same field. Unlike the colour
  // above, this can't be merged, so the change is refused and 0 stays.
  car.status = 0
  await user.selectOptions(card.getByLabelText('Durum'), 'Bakımda')
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(car.status).toBe(0)
})

test('a plan keeps the price that it was given on another computer meanwhile', async () => {
  const { user, service } = await openScreen('/rentacar/pricing')
  const [plan] = ratePlans(service.demo.restaurant).all
  // The buttons are fetched before the price changes, so the click below starts from a list that
  // doesn't know the new price.
  const edit = await screen.findAllByRole('button', { name: 'Düzenle' })
  Object.assign(plan ?? {}, { dailyRate: 1234 })
  await user.click(edit[0] ?? document.body)
  await user.type(await screen.findByLabelText('Aylık (TL)'), '20000')
  await user.click(await button('Kademe Ekle'))
  // A tier arrives from elsewhere while the user has an unsaved one in the form.
  Object.assign(plan ?? {}, { tiers: [{ minDays: 30, dailyRate: 600 }] })
  await user.click(await button('Kaydet'))
  // The first save stops because figures have changed, and the second one sends them.
  await seeChangedFigures()
  await user.click(await button('Kaydet'))
  await screen.findByText('Tarife planı güncellendi')
  // The price of 1234 was never typed in this form and has to survive. The tiers are joined row by
  // row: the stored one of 30 days, then the added one, which starts at day 1 as NEW_TIER does.
  expect(plan).toMatchObject({ dailyRate: 1234, monthlyRate: 20_000, tiers: [{ minDays: 30 }, { minDays: 1 }] })
})

test('a plan that a colleague has just priced isn’t deleted unseen, but one that the user has just edited is', async () => {
  const { user, service } = await openScreen('/rentacar/pricing')
  const stored = () => ratePlans(service.demo.restaurant).all
  const [priced, edited] = stored()
  // Acts on the first button of that name, and so on the first plan that is left. Once the priced
  // plan is gone, the same call reaches the edited one.
  const press = async (name: string) => {
    const [first = document.body] = await screen.findAllByRole('button', { name })
    await user.click(first)
  }
  await screen.findAllByRole('button', { name: 'Sil' })
  Object.assign(priced ?? {}, { dailyRate: 1234 })
  await press('Sil')
  await press('Evet, Sil')
  await seeChangedFigures()
  // Confirming once wasn't enough, as the price had changed since the list was read. After the new
  // figures were shown, the second confirmation deletes the plan.
  expect(stored()).toContain(priced)
  await press('Evet, Sil')
  await waitFor(() => expect(stored()).not.toContain(priced))

  // Waits until the list has as many delete buttons as there are stored plans. Without this, the
  // next press could land on the card of the deleted plan.
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'Sil' })).toHaveLength(stored().length))
  await press('Düzenle')
  await user.type(await screen.findByLabelText('Aylık (TL)'), '20000')
  await press('Kaydet')
  // The monthly rate on the refreshed card, which shows it without formatting.
  await screen.findByText('20000')
  await press('Sil')
  await press('Evet, Sil')
  // One confirmation suffices here, because the only change since was the user's own and is
  // already on the screen.
  await waitFor(() => expect(stored()).not.toContain(edited))
})

test('a discount typed in percent isn’t saved in lira, to which a colleague has changed the campaign', async () => {
  const { user, service } = await openScreen('/rentacar/campaigns')
  const campaign = rentalCampaigns(service.demo.restaurant).getBy({ title: 'Hafta Boyu Yollarda' })
  const [edit = document.body] = await screen.findAllByRole('button', { name: 'Düzenle' })
  await user.click(edit)
  const discount = await screen.findByLabelText(/^İndirim Değeri/)
  await user.clear(discount)
  await user.type(discount, '20')
  // The colleague changes the unit while 20 is typed as a percentage. Merging field by field would
  // store a discount of 20 lira.
  Object.assign(campaign, { discountType: RentalDiscountType.Fixed, discountValue: 500 })
  await user.click(await button('Kaydet'))
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(campaign).toMatchObject({ discountValue: 500 })
  // The form now shows the colleague's type. A select holds its value as text, hence String.
  expect(screen.getByLabelText('İndirim Tipi')).toHaveProperty('value', String(RentalDiscountType.Fixed))
})

test('a discount that becomes one in lira isn’t saved with the percentage that a colleague has typed meanwhile', async () => {
  const { user, service } = await openScreen('/rentacar/campaigns')
  const campaign = rentalCampaigns(service.demo.restaurant).getBy({ title: 'Hafta Boyu Yollarda' })
  const [edit = document.body] = await screen.findAllByRole('button', { name: 'Düzenle' })
  await user.click(edit)
  await user.selectOptions(await screen.findByLabelText('İndirim Tipi'), String(RentalDiscountType.Fixed))
  // The reverse case: the user changes the unit and the colleague the number. Joined unseen, 55
  // percent would become 55 lira.
  campaign.discountValue = 55
  await user.click(await button('Kaydet'))
  await seeChangedFigures()
  // The first save must not have stored anything. The second is made with the changed figures in
  // view and goes through.
  expect(campaign).toMatchObject({ discountType: RentalDiscountType.Percentage })
  await user.click(await button('Kaydet'))
  await screen.findByText('Kampanya güncellendi')
})

test('online rules that couldn’t be read aren’t overwritten, and edits outlive a new answer', async () => {
  const service = createService({ log: () => {} })
  const stored = onlineSettings(service.demo.restaurant).single
  // With a deposit, jsdom would refuse the form: it doesn't take 12.5 for a multiple of 0.01.
  stored.requiresDeposit = false
  // The first reading of the settings fails. The form must not appear with default values that
  // could then be saved over the stored ones, so the user has to try again first.
  service.next.answer(500, {}, '/rentacar/online-settings')
  const { user } = await openScreen('/rentacar/online-settings', { service })
  await user.click(await button('Tekrar Dene'))
  const notice = await screen.findByLabelText('Min. Ön Süre (saat)')
  // 4 is the stored figure, which shows that the form was filled from the second reading.
  expect(notice).toHaveProperty('value', '4')
  await user.clear(screen.getByLabelText('Sözleşme / Koşullar Metni'))
  // Set after the settings have loaded, so that it meets the save and not the reading.
  service.next.answer(400, { error: 'Olmadı' }, '/rentacar/online-settings')
  await user.click(await button('Kaydet'))
  await screen.findByText('Olmadı')
  await user.click(await button('Kaydet'))
  await screen.findByText('Online rezervasyon ayarları kaydedildi')
  // The emptied text must outlive the refused save and be stored as empty, not replaced by the
  // former text.
  expect(stored).toMatchObject({ termsText: '', minAdvanceHours: 4 })
})

test('a mileage below the last one needs a confirmation', async () => {
  const { user, service } = await openScreen('/rentacar/reservations')
  const { restaurant } = service.demo
  const rental = rentals(restaurant).all.find(({ status, vehicleId }) => status === 1 && vehicleId)
  // Gives the vehicle a known mileage, so that the figures in the messages below are fixed.
  vehicles(restaurant).change(rental?.vehicleId ?? '', { currentKm: 40_240 })
  // The first request for the vehicles is denied, so the last mileage is unknown when the dialog
  // opens for the first time.
  service.next.answer(403, { errorCode: 'MODULE_ACCESS_DENIED' }, '/rentacar/vehicles')
  await user.click(await button(new RegExp(`^${rental?.reservationNo}`)))
  const handOver = await button('Araç Teslim (Check-out)')
  await user.click(handOver)
  // Even without the last mileage, the handover can be confirmed.
  await readyButton('Onayla')
  await user.click(await button('İptal'))
  // Opening the dialog again asks once more, and this time the mileage arrives. No message about
  // missing access may remain.
  await user.click(handOver)
  await screen.findByText('Son kilometre 40.240')
  expect(screen.queryByText(/erişim yetkiniz/)).toBeNull()
  await user.type(screen.getByLabelText('Kilometre'), '387')
  await user.click(await button('Onayla'))
  // 387 is below 40,240, so the dialog asks before it saves. The lower figure isn't forbidden, and
  // after the confirmation it is stored as typed.
  await screen.findByText('Son kilometre 40.240, girilen 387. Yine de kaydedilsin mi?')
  await user.click(await button('Kaydet'))
  await screen.findByText('Araç teslim edildi')
  expect(rental).toMatchObject({ pickupOdometer: 387 })
})
