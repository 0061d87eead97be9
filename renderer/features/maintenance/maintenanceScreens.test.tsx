import { cleanup, screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { MaintenanceAppointmentStatus, MaintenanceReceiptStatus } from '@/services/enums/maintenance'
import { LOST_ANSWER, openScreen, seeChangedFigures } from '@/testScreen'
import { SECOND_PRESS_MS } from '@/ui/useCarefulSend'
import { wait } from '@/utils/wait'
import { dayIn } from '../../../stand-ins/service/days'
import { endAppointment } from '../../../stand-ins/service/features/maintenance/appointments'
import { completeReceipt } from '../../../stand-ins/service/features/maintenance/receipts'
import {
  appointments,
  equipment,
  jobDefinitions,
  plans,
  receipts,
} from '../../../stand-ins/service/features/maintenance/records'
import { products } from '../../../stand-ins/service/features/products/products'
import { createService } from '../../../stand-ins/service/service'

/**
 * Rejects when two buttons fit the name, so repeated labels such as “Düzenle” are looked up inside
 * a row, section or dialog instead.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name })
/** Waits for the record: until it is there, another dialog with the same title takes its place. */
const dialog = (name: string | RegExp) =>
  waitFor(() => {
    const opened = within(screen.getByRole('dialog', { name }))
    // A status element stands for a record that is still loading. The failed expectation makes
    // waitFor repeat the whole lookup, so the returned queries belong to the dialog that stays.
    expect(opened.queryByRole('status')).toBeNull()
    return opened
  })

test('equipment is edited from its full record, and can be deleted only if nothing depends on it', async () => {
  const { user, service } = await openScreen('/maintenance/equipment')
  // The lift is the service's own record, not a copy from the screen, so the later expectation on
  // it reads what was stored.
  const { all } = equipment(service.demo.restaurant)
  const [lift] = all
  const edit = within(await screen.findByRole('row', { name: /^A Blok Yolcu/ })).getByRole('button', {
    name: 'Düzenle',
  })
  // Has to be set before the click, because opening the dialog is what asks for the single record.
  service.next.answer(500, {}, `/maintenance/equipment/${lift?.id}`)
  await user.click(edit)
  // No field may be offered while the record is missing: a form filled without the notes could
  // store them as empty.
  expect(screen.queryByLabelText('Notlar')).toBeNull()
  await user.click((await dialog('Ekipmanı Düzenle')).getByRole('button', { name: 'Tekrar Dene' }))
  await user.type(await screen.findByLabelText(/^Ekipman Adı/), ' 1')
  // A refusal with its own text is shown as it stands, and the form stays usable: the same button
  // succeeds on the next press, since the prepared answer serves one request.
  service.next.answer(409, { error: 'Ekipman kilitli' }, `/maintenance/equipment/${lift?.id}`)
  await user.click(await button('Kaydet'))
  await screen.findByText('Ekipman kilitli')
  await user.click(await button('Kaydet'))
  await screen.findByText('Ekipman güncellendi')
  // Only the name was typed. Notes and brand are checked to show that saving the form doesn't wipe
  // fields that the user left alone.
  expect(lift).toMatchObject({
    name: 'A Blok Yolcu Asansörü 1',
    notes: expect.stringContaining('güvenlikte'),
    brand: 'Yükseliş',
  })

  // Goes through the details and their confirmation, and leaves it to the caller to check the
  // outcome, because one removal here is refused and the other succeeds.
  const remove = async (name: RegExp) => {
    await user.click(await button(name))
    await user.click((await dialog('Ekipman Detayı')).getByRole('button', { name: 'Sil' }))
    await user.click(await button('Evet, Sil'))
  }
  await remove(/^A Blok Yolcu/)
  await screen.findByText('Ekipmana bağlı kayıtlar var; silmek yerine pasife alın.')
  // The refused confirmation stays open, as does the dialog under it. Both have to be closed
  // before the list can be used again.
  await user.click(within(screen.getByRole('alertdialog')).getByRole('button', { name: 'İptal' }))
  await user.keyboard('{Escape}')
  const count = all.length
  // The next item to remove is looked for after inactive equipment has been switched on.
  await user.click(screen.getByLabelText('Pasifleri göster'))
  await remove(/^Eski Vitrin/)
  await screen.findByText('Ekipman silindi')
  // The list is read anew, so the count holds even if a deletion replaces the array instead of
  // shortening it.
  expect(equipment(service.demo.restaurant).all.length).toBe(count - 1)
  await waitFor(() => expect(screen.queryByText(/^Eski Vitrin/)).toBeNull())
  // The row must go because the list was refreshed, not because the whole list turned up empty.
  expect(screen.queryByText('Kayıt bulunamadı.')).toBeNull()
})

test('a customer isn’t reminded every few days because a colleague has changed the unit of a typed interval', async () => {
  const { user, service } = await openScreen('/maintenance/equipment')
  await user.click(await button(/^A Blok Yolcu/))
  // The page has other “Düzenle” buttons, so the search is narrowed to the section around this
  // heading. The fallback to the body is there for the type, as closest can give null.
  const section = (await screen.findByRole('heading', { name: 'Periyodik Bakım Planları' })).closest('section')
  await user.click(within(section ?? document.body).getByRole('button', { name: 'Düzenle' }))
  const form = await dialog('Bakım Planını Düzenle')
  const interval = await form.findByLabelText(/^Bakım Aralığı/)
  await user.clear(interval)
  // The unit on screen is months at this point, so the typed 3 means every three months.
  await user.type(interval, '3')
  const [plan] = plans(service.demo.restaurant).all
  // The colleague's change swaps the unit: 45 days instead of months. Sending the typed 3 under
  // the new unit would mean a reminder every 3 days.
  Object.assign(plan ?? {}, { intervalMonths: null, intervalDays: 45 })
  await user.click(form.getByRole('button', { name: 'Kaydet' }))
  await seeChangedFigures()
  // The press has stored nothing: the record still says 45 days. The form now shows the
  // colleague's unit, so the user can see what the typed 3 would mean.
  expect([form.getByLabelText('Birim'), plan]).toMatchObject([{ value: 'days' }, { intervalDays: 45 }])
  await user.selectOptions(form.getByLabelText('Birim'), 'Ay')
  await user.click(form.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Plan güncellendi')
  // Exactly one of the two intervals is set after saving; the days have to be cleared when months
  // are chosen.
  expect(plan).toMatchObject({ intervalMonths: 3, intervalDays: null })
})

test('an appointment isn’t booked before its equipment’s plans are there to choose', async () => {
  const { user, service } = await openScreen('/maintenance/calendar')
  const { restaurant } = service.demo
  const [plan] = plans(restaurant).all
  await user.click(await button('Yeni Bakım Randevusu'))
  const form = await dialog('Yeni Bakım Randevusu')
  // Held before the equipment is chosen, since that choice is what makes the form ask for its
  // plans.
  const release = service.next.hold('/maintenance/plans')
  await user.click(form.getByRole('button', { name: /^Ekipman/ }))
  await user.click(await screen.findByRole('option', { name: /^A Blok Yolcu/ }))
  // Pressed while the plans are still on their way. Booking now would create an appointment
  // without a plan, though the user had no chance to pick one.
  await user.click(form.getByRole('button', { name: 'Kaydet' }))
  release()
  await user.selectOptions(await form.findByLabelText(/^Bakım Planına Bağla/), plan?.id ?? '')
  await user.click(form.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Randevu oluşturuldu')
  // The newest appointment carries the plan, so the booking came from the second press.
  expect(appointments(restaurant).all.at(-1)).toMatchObject({ planId: plan?.id })
})

test('work that a colleague recorded meanwhile stays when the appointment is completed', async () => {
  const { user, service } = await openScreen('/maintenance/calendar', { person: 'technician' })
  const visit = appointments(service.demo.restaurant).getBy({ startTime: '09:00' })
  const open = async () => {
    await user.click(await button(/^A Blok Yolcu/))
    return dialog('Randevu Detayı')
  }
  // Opening and closing once lets the screen load the visit without the colleague's work. The
  // second opening must then show the new job and not the earlier state.
  await user.click((await open()).getByRole('button', { name: 'Kapat' }))
  const jobs = [{ description: 'Halat gerildi', price: 300 }]
  visit.jobs = jobs
  const detail = await open()
  // Waits for the colleague's job to appear, so that completing starts from the refreshed list.
  await detail.findByDisplayValue('Halat gerildi')
  await user.click(detail.getByRole('button', { name: 'Tamamlandı' }))
  // A 500 leaves open whether the status was stored, so the screen reports a lost answer and the
  // user confirms again.
  service.next.answer(500, {}, `/maintenance/appointments/${visit.id}/status`)
  await user.click(detail.getByRole('button', { name: 'Onayla' }))
  await detail.findByText(LOST_ANSWER)
  await user.click(detail.getByRole('button', { name: 'Onayla' }))
  await screen.findByText('Randevu tamamlandı')
  // Completing must not send back the empty job list from the first opening; the colleague's job
  // is still there beside the new status.
  expect(visit).toMatchObject({ status: 2, jobs })
  // A completed visit no longer offers the actions of a planned one.
  await waitFor(() => expect(detail.queryByRole('button', { name: 'Ulaşılamadı' })).toBeNull())
})

test('work isn’t added to a visit that a colleague has completed, however often “Onayla” is pressed', async () => {
  const { user, service } = await openScreen('/maintenance/calendar', { person: 'technician' })
  const { restaurant } = service.demo
  const visit = appointments(restaurant).getBy({ startTime: '09:00' })
  await user.click(await button(/^A Blok Yolcu/))
  const detail = await dialog('Randevu Detayı')
  await user.click(detail.getByRole('button', { name: 'Serbest Satır' }))
  // This row exists only in the open dialog; it is not saved before the colleague acts.
  await user.type(detail.getByLabelText(/^İş açıklaması/), 'Halat gerildi')
  await user.click(detail.getByRole('button', { name: 'Tamamlandı' }))
  const jobs = [{ description: 'Yağlama', price: 200 }]
  visit.jobs = jobs
  // The colleague's jobs are set first and the visit is ended after that, so the open dialog is
  // behind in both jobs and status.
  endAppointment(restaurant, visit.id, MaintenanceAppointmentStatus.Completed, 'Bitti')
  await user.click(await button('Onayla'))
  // The first press stops to show what has changed. The second, made knowingly, is refused because
  // the visit is no longer planned.
  await seeChangedFigures()
  await user.click(await button('Onayla'))
  await detail.findByText('Yalnızca "Planlandı" durumundaki randevular düzenlenebilir.')
  // Compared in full, so a typed row that had been added to the colleague's job would fail the
  // test.
  expect(visit.jobs).toEqual(jobs)
})

test('a visit isn’t given up before a colleague’s new note has been seen', async () => {
  const { user, service } = await openScreen('/maintenance/calendar', { person: 'technician' })
  const visit = appointments(service.demo.restaurant).getBy({ startTime: '09:00' })
  await user.click(await button(/^A Blok Yolcu/))
  await user.click(await button('Ulaşılamadı'))
  // Written after the confirmation has opened, so the user is about to confirm without knowing of
  // the note.
  visit.notes = 'Anahtar kapıcıda'
  await user.click(await button('Onayla'))
  // The first press only brings the note onto the screen; the next one carries out the decision.
  await seeChangedFigures()
  screen.getByText('Anahtar kapıcıda')
  await user.click(await button('Onayla'))
  await screen.findByText('Randevu ulaşılamadı olarak işaretlendi')
})

test.each([
  ['/maintenance/calendar', /^A Blok Yolcu/, 'İşleri Kaydet'],
  ['/maintenance/calendar', /^A Blok Yolcu/, 'Servis Fişi Oluştur'],
  ['/maintenance/receipts', 'Yeni Fiş', 'Taslağı Kaydet'],
])('%s, %s: “%s” doesn’t leave out a job that is still being looked up', async (path, opened, save) => {
  const service = createService({ log: () => {} })
  // Not released in this test, so the lookup stays pending up to the end. It is set before the
  // screen opens, in case the page asks for the jobs at once.
  service.next.hold('/maintenance/job-definitions')
  const { user } = await openScreen(path, { service, person: 'technician' })
  await user.click(await button(opened))
  await user.click(await button(/^İş tanım/))
  // Enter picks the job by its typed name while the list is still unknown, which leaves a row that
  // has no job behind it yet.
  await user.type(screen.getByRole('combobox', { name: 'Ara' }), 'Periyodik bakım{Enter}')
  await user.click(await button(save))
  // The save is refused with the name of the pending job, instead of storing the list without it.
  await screen.findByText(/^"Periyodik bakım" henüz bulunmadı/)
})

test('a job that is corrected while the list is saved is stored once, beside a colleague’s', async () => {
  const { user, service } = await openScreen('/maintenance/calendar', { person: 'technician' })
  const visit = appointments(service.demo.restaurant).getBy({ startTime: '09:00' })
  await user.click(await button(/^A Blok Yolcu/))
  const detail = await dialog('Randevu Detayı')
  await user.click(detail.getByRole('button', { name: 'Serbest Satır' }))
  await user.type(detail.getByLabelText(/^İş açıklaması/), 'Halat')
  // Added while the dialog holds an unsaved row, so the first save has to merge the two lists.
  visit.jobs = [{ description: 'Yağlama', price: 200 }]
  // Keeps the request open while meanwhile runs, which is how typing during a save is played. The
  // button has its usual label again once the save is over, so the next call doesn't overlap with
  // this one.
  const save = async (meanwhile?: () => Promise<void>) => {
    const release = service.next.hold(`/maintenance/appointments/${visit.id}/jobs`)
    await user.click(detail.getByRole('button', { name: 'İşleri Kaydet' }))
    await meanwhile?.()
    release()
    await detail.findByRole('button', { name: 'İşleri Kaydet' })
  }
  // The request carries “Halat” while the field already reads “Halat gerildi”. The next save must
  // recognise the stored row as this one and replace it, or both wordings would remain.
  await save(() => user.type(detail.getByLabelText(/^İş açıklaması/), ' gerildi'))
  await save(() => user.click(detail.getByLabelText('Fiyat, satır 1')))
  // Typed into whatever has the focus. The price gets 300 only if the answer to the save leaves
  // the focus in that field.
  await user.keyboard('300')
  await save()
  // toMatchObject also compares the length of an array, so a third, duplicated row would fail
  // here.
  expect(visit.jobs).toMatchObject([
    { description: 'Yağlama', price: 200 },
    { description: 'Halat gerildi', price: 300 },
  ])
})

test('a draft is written once though its answer got lost, and keeps what stands in its form', async () => {
  const service = createService({ log: () => {} })
  const { all } = receipts(service.demo.restaurant)
  const visit = appointments(service.demo.restaurant).getBy({ startTime: '10:00' })
  // The address names the visit, and the form starts with the visit's jobs as labour rows; that is
  // why a second row can be awaited below.
  const link = `equipmentId=${visit.equipmentId}&appointmentId=${visit.id}`
  const { user } = await openScreen(`/maintenance/receipts?${link}`, { service })
  const price = await screen.findByLabelText('Birim fiyat, işçilik 2')
  const receipt = await dialog(/Servis Fişi/)
  await user.clear(receipt.getByLabelText('Adet, işçilik 1'))
  await user.click(receipt.getByRole('button', { name: 'Taslağı Kaydet' }))
  // An emptied quantity is refused in the form, before the request that is meant to get lost has
  // been prepared.
  await receipt.findByText("Miktar 0'dan büyük olmalıdır")
  // Typed with a decimal comma; the stored quantity is expected to be 1.5.
  await user.type(receipt.getByLabelText('Adet, işçilik 1'), '1,5')
  const before = all.length
  // The service does its work but the answer doesn't arrive. The repeated press must therefore
  // find the first draft instead of writing another.
  service.next.drop('/maintenance/receipts')
  await user.click(receipt.getByRole('button', { name: 'Taslağı Kaydet' }))
  await receipt.findByText(LOST_ANSWER)
  await user.click(receipt.getByRole('button', { name: 'Taslağı Kaydet' }))
  // Typed right after the press, while the answer to the save may still be on its way. That answer
  // must not replace the 75 in the field.
  await user.type(price, '75')
  await screen.findByText(/^Taslak kaydedildi/)
  await receipt.findByText('Taslak')
  expect(price).toHaveProperty('value', '75')
  // Two presses, one new receipt.
  expect(receipts(service.demo.restaurant).all.length).toBe(before + 1)
  // Resolves when the button has its usual label, which is taken as the end of a save.
  const saved = () => receipt.findByRole('button', { name: 'Taslağı Kaydet' })
  // The 75 was typed after the previous save had been sent, so it takes another save to store it.
  await user.click(receipt.getByRole('button', { name: 'Taslağı Kaydet' }))
  await waitFor(() =>
    expect(receipts(service.demo.restaurant).all.at(-1)).toMatchObject({
      appointmentId: visit.id,
      laborItems: [
        { description: 'Filtre temizliği', quantity: 1.5, unitPrice: 400 },
        { description: 'Gaz kaçağı kontrolü', quantity: 1, unitPrice: 75 },
      ],
    }),
  )
  await saved()

  // A colleague adds parts while a price is corrected here.
  const written = receipts(service.demo.restaurant).all.at(-1)
  const pads = products(service.demo.restaurant).getBy({ name: 'Kapı Rulmanı' })
  // The open form knows nothing of this part. Saving the corrected price must leave it on the
  // receipt.
  written?.parts.push({ productId: pads.id, quantity: 4, unitPrice: 1190, unitCost: 0 })
  await user.clear(price)
  await user.type(price, '80')
  await user.click(receipt.getByRole('button', { name: 'Taslağı Kaydet' }))
  // The empty object accepts any first row; what counts is the new price together with the part
  // that was kept.
  await waitFor(() => expect(written).toMatchObject({ laborItems: [{}, { unitPrice: 80 }], parts: [{ quantity: 4 }] }))
  // The next test would take the message about this save for its own.
  await saved()
})

test('an appointment has one receipt, however often it is opened', async () => {
  const service = createService({ log: () => {} })
  const { all } = receipts(service.demo.restaurant)
  const visit = appointments(service.demo.restaurant).getBy({ startTime: '10:00' })
  const link = `/maintenance/receipts?equipmentId=${visit.equipmentId}&appointmentId=${visit.id}`
  // Unmounts the previous page and opens the same address on the same service, as if the user came
  // back later. It returns a press bound to the new page's user.
  const open = async () => {
    cleanup()
    const { user } = await openScreen(link, { service })
    return async (name: string) => user.click(await button(name))
  }
  let press = await open()
  // Leaves the second job of the visit out of the stored draft, which the reopened page has to
  // point out.
  await press('Satırı kaldır: işçilik 2')
  await press('Taslağı Kaydet')
  await screen.findByText(/^Taslak kaydedildi/)
  // The equipment's own record names only its latest receipts.
  const { equipmentId } = visit
  for (let day = 1; day <= 5; day++) receipts(service.demo.restaurant).add({ equipmentId, receiptDate: dayIn(day) })
  // Counted after the extra receipts, so any further one comes from the screen.
  const count = all.length

  // A failed equipment request must not end in a fresh form for the visit; after the retry the
  // existing draft has to be found.
  service.next.answer(500, {}, `/maintenance/equipment/${visit.equipmentId}`)
  press = await open()
  await press('Tekrar Dene')
  await screen.findByText(`Randevudaki şu işler bu fişte yok: ${visit.jobs[1]?.description}`)
  await press('Tamamla (Stok Düşer)')
  // The missing job is named in a message but not added by itself, since it was removed on purpose
  // in this test.
  expect(screen.queryByLabelText('İş açıklaması, işçilik 2')).toBeNull()
  await press('Evet, Tamamla')
  await screen.findByText(/^Fiş tamamlandı/)

  await open()
  await screen.findByText('Bu randevunun fişi var. Ek iş için "Yeni Fiş" açın.')
  // The pattern fits both “Taslağı Kaydet” and “Tamamla”, so neither way of writing the completed
  // receipt again is offered.
  expect(screen.queryByRole('button', { name: /^Ta(slağı|mamla)/ })).toBeNull()
  expect(all.length).toBe(count)
})

test.each(['a colleague has written it', 'its answer got lost'])(
  'a visit that has its receipt by now gets no second one: %s',
  async reason => {
    const service = createService({ log: () => {} })
    const { restaurant } = service.demo
    const { id: appointmentId, equipmentId, jobs } = appointments(restaurant).getBy({ startTime: '10:00' })
    // Taken before either case writes, so one more at the end means that the receipt from the
    // first write is the one being corrected.
    const count = receipts(restaurant).all.length
    const link = new URLSearchParams({ equipmentId, appointmentId })
    const { user } = await openScreen(`/maintenance/receipts?${link}`, { service })
    const price = await screen.findByLabelText('Birim fiyat, işçilik 2')
    if (reason === 'its answer got lost') {
      // Here the first write comes from this very form; in the other case it comes from a
      // colleague while the form is open. Both leave a receipt that the form doesn't know of.
      service.next.drop('/maintenance/receipts')
      await user.click(await button('Taslağı Kaydet'))
      await screen.findByText(LOST_ANSWER)
    } else {
      const laborItems = jobs.map(({ description }) => ({
        jobDefinitionId: null,
        description: description ?? '',
        quantity: 1,
        unitPrice: 500,
      }))
      // Has the same jobs as the form, but at a price of 500, which the typed 75 will contradict.
      receipts(restaurant).add({ appointmentId, equipmentId, receiptDate: '2026-12-24', laborItems })
    }
    await user.clear(price)
    await user.type(price, '75')
    await user.click(await button('Taslağı Kaydet'))
    // The stored receipt is shown before it is changed, and the typed price stays in the field
    // meanwhile. The second press writes that price into the existing receipt.
    await seeChangedFigures()
    expect(price).toHaveProperty('value', '75')
    await user.click(await button('Taslağı Kaydet'))
    await screen.findByText(/^Taslak kaydedildi/)
    expect(receipts(restaurant).all.at(-1)?.laborItems).toMatchObject([{}, { unitPrice: 75 }])
    expect(receipts(restaurant).all.length).toBe(count + 1)
  },
)

test('a draft isn’t completed with a part that nobody saw, nor cancelled unseen after its sale', async () => {
  const { user, service } = await openScreen('/maintenance/receipts')
  const { restaurant } = service.demo
  const draft = receipts(restaurant).getBy({ status: MaintenanceReceiptStatus.Draft })
  await user.click(await screen.findByText(draft.receiptNo))
  // Both buttons are looked up while the page shows a draft and are pressed after the record has
  // changed behind it.
  const cancel = await button('İptal Et')
  const complete = await button('Tamamla (Stok Düşer)')
  const spare = products(restaurant).getBy({ name: 'Kapı Rulmanı' })
  // Completing takes parts from the stock, so a part added unseen must stop the completion.
  draft.parts.push({ productId: spare.id, quantity: 1, unitPrice: 0, unitCost: 0 })
  await user.click(complete)
  await user.click(await button('Evet, Tamamla'))
  await seeChangedFigures()
  expect(draft.status).toBe(MaintenanceReceiptStatus.Draft)
  // The confirmation is closed to get back to the page, where the other half of the test starts.
  await user.click(within(screen.getByRole('alertdialog')).getByRole('button', { name: 'İptal' }))

  // Done directly at the service, so the page still offers to cancel what it takes for a draft.
  completeReceipt(restaurant, draft.id)
  await user.click(cancel)
  await user.click(await button('Evet, İptal Et'))
  await seeChangedFigures()
  // Cancelling a completed receipt is a different decision from dropping a draft, so the first
  // confirmation must leave it completed.
  expect(draft.status).toBe(MaintenanceReceiptStatus.Completed)
})

test('a price that is put back after a lost answer is the one that the customer pays', async () => {
  const { user, service } = await openScreen('/maintenance/receipts')
  const draft = receipts(service.demo.restaurant).getBy({ status: MaintenanceReceiptStatus.Draft })
  const agreed = draft.laborItems[0]?.unitPrice
  await user.click(await screen.findByText(draft.receiptNo))
  const price = await screen.findByLabelText('Birim fiyat, işçilik 1')
  await user.clear(price)
  await user.type(price, '9999')
  service.next.drop('/maintenance/receipts')
  await user.click(await button('Taslağı Kaydet'))
  await screen.findByText(LOST_ANSWER)
  // Shows that the lost request did take effect: the service has 9999 while the page can't know
  // it.
  expect(draft.laborItems[0]?.unitPrice).toBe(9999)
  await user.clear(price)
  // Puts back the price that the page first loaded. A form that compares with its loaded values
  // would see no change and complete the receipt at 9999.
  await user.type(price, String(agreed))
  // The first press asks to look at the earlier try.
  for (let press = 1; press <= 2; press++) {
    await user.click(await button('Tamamla (Stok Düşer)'))
    // Leaves time between the presses, so that the second counts as a press of its own.
    await wait(SECOND_PRESS_MS)
  }
  await user.click(await button('Evet, Tamamla'))
  await screen.findByText(/^Fiş tamamlandı/)
  expect(draft.laborItems[0]?.unitPrice).toBe(agreed)
})

test('the price of a job that is put back after a lost answer is stored again', async () => {
  const { user, service } = await openScreen('/maintenance/calendar', { person: 'technician' })
  const visit = appointments(service.demo.restaurant).getBy({ startTime: '09:00' })
  visit.jobs = [{ description: 'Halat gerildi', price: 300 }]
  await user.click(await button(/^A Blok Yolcu/))
  const detail = await dialog('Randevu Detayı')
  const price = detail.getByLabelText('Fiyat, satır 1')
  // Replaces the whole price and doesn't wait for the outcome, because the callers expect
  // different messages.
  const save = async (typed: string) => {
    await user.clear(price)
    await user.type(price, typed)
    await user.click(detail.getByRole('button', { name: 'İşleri Kaydet' }))
  }
  service.next.drop(`/maintenance/appointments/${visit.id}/jobs`)
  await save('3000')
  await detail.findByText(LOST_ANSWER)
  service.next.lose(`/maintenance/appointments/${visit.id}/jobs`)
  // 300 is also the price that the dialog loaded. Compared with that alone there would be nothing
  // to send, and the 3000 from the earlier try could stay.
  await save('300')
  await detail.findByText(LOST_ANSWER)
  // Pressed without retyping: the form must still regard the row as unsaved after two lost
  // answers.
  await user.click(detail.getByRole('button', { name: 'İşleri Kaydet' }))
  await screen.findByText('Yapılan işler kaydedildi')
  expect(visit.jobs).toMatchObject([{ price: 300 }])
})

test('a job keeps the price that it was given on another computer meanwhile', async () => {
  const { user, service } = await openScreen('/maintenance/receipts')
  const job = jobDefinitions(service.demo.restaurant).getBy({ name: 'Periyodik bakım' })
  await user.click(await button('İş Tanımları'))
  const jobs = await dialog('İş Tanımları')
  const edit = await jobs.findAllByRole('button', { name: 'Düzenle' })
  // Changed after the list has been loaded, so the row on screen still has the old price. Editing
  // has to start from the current record.
  job.defaultPrice = 1234
  await user.click(edit[0] ?? document.body)
  await user.type(await jobs.findByLabelText(/^Ad/), ' (yıllık)')
  await user.click(jobs.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('İş tanımı güncellendi')
  // Only the name was edited; the price from the other computer must survive the save.
  expect(job).toMatchObject({ name: expect.stringMatching(/ \(yıllık\)$/), defaultPrice: 1234 })
})

// The last column is what a page would wrongly show if it took a failure for an empty result. For
// the dashboard that is “0” or “0,00 ₺”.
test.each([
  ['dashboard', '/maintenance/reports/monthly', /^0(,00 ₺)?$/],
  ['equipment', '/maintenance/equipment', 'Ekipman bulunamadı'],
  ['calendar', '/maintenance/appointments/calendar', 'Bu gün için bakım randevusu yok'],
  ['receipts', '/maintenance/receipts', 'Servis fişi bulunamadı'],
  ['reports', '/maintenance/reports/monthly', 'Fiş İstatistikleri'],
])('%s shows that a request failed, and offers a retry', async (page, path, wrongText) => {
  const service = createService({ log: () => {} })
  service.next.answer(500, {}, path)
  const { user } = await openScreen(`/maintenance/${page}`, { service })
  const retry = await button('Tekrar Dene')
  expect(screen.queryByText(wrongText)).toBeNull()
  await user.click(retry)
  // The prepared failure is used up by the first request, so the retry gets a real answer and its
  // button goes away.
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Tekrar Dene' })).toBeNull())
})
