import { QueryClientProvider } from '@tanstack/react-query'
import { render, renderHook, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, onTestFinished, test, vi } from 'vitest'
import { CallbackStatus, CallNoteType, CallProvider, CallStatus } from '@/services/enums/calls'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, openScreen, seeChangedFigures, showScreen, signInToDemo } from '@/testScreen'
import { daysAgo } from '../../../stand-ins/service/days'
import { callbacks, calls, exchange, notes } from '../../../stand-ins/service/features/callCenter/records'
import { tenants, users } from '../../../stand-ins/service/people'
import { createService, type Service } from '../../../stand-ins/service/service'
import ChangePasswordPage from './ChangePasswordPage'
import { useAutomaticSync } from './call/useCallSync'
import { SYNC_TEXTS } from './messages'

/**
 * Both helpers wait for their element, so they can follow a click directly. A string name has to
 * match in full, and two matches are an error; tests with several equal buttons pick one
 * themselves.
 */
const button = (name: string) => screen.findByRole('button', { name })
const dialog = async (name: string) => within(await screen.findByRole('dialog', { name }))

/** Waits until the business's card shows all calls to it: before that, it starts no further one. */
const seeCalls = (service: Service, id: string) => {
  // The number is taken from the service at the moment of the call, so a new call must already be
  // stored there before this is used; otherwise the tab is awaited with the old count.
  const { length } = calls(service).all.filter(({ tenantId }) => tenantId === id)
  return screen.findByRole('tab', { name: `Arama Geçmişi (${length})` })
}

// The service stores the call although its answer is dropped. The second press therefore has to
// find that call and show its result dialog: one more record than before and a single phone link
// prove that nothing was dialled twice.
test('a call whose answer got lost rings once, and the second press opens it', async () => {
  const openTelUri = vi.fn(async () => true)
  window.desktopBridge = { openTelUri }
  // The bridge sits on the global window, so it is taken away even when the test fails; later
  // tests would otherwise dial through this mock.
  onTestFinished(() => {
    window.desktopBridge = undefined
  })
  const service = createService({ log: () => {} })
  const { id, name } = service.demo.salon
  const { user } = await openScreen(`/admin/call-center/tenants/${id}`, { service, person: 'admin' })
  await screen.findByRole('heading', { name })
  const before = calls(service).all.length
  service.next.drop('/call-center/calls')
  const [dial] = await screen.findAllByRole('button', { name: 'Telefonla ara' })
  if (!dial) throw new Error('Nobody can be called')
  await user.click(dial)
  await screen.findByText(LOST_ANSWER)
  // The dropped request has already added its call, so this waits for the count that includes it.
  // Pressing earlier would meet a card that can't know of the call yet.
  await seeCalls(service, id)
  await user.click(dial)
  const result = await dialog('Arama Sonucu')
  result.getByText('Telefon uygulamasıyla arayın')
  expect(calls(service).all).toHaveLength(before + 1)
  // The whole list of calls is compared, which checks the number of dials and the international
  // form of the number together.
  expect(openTelUri.mock.calls).toEqual([['tel:+905350003807']])
})

// Two pending callbacks of one business, one overdue and one due tomorrow, show which of them a
// call settles. The second half then closes the overdue one behind an open card and expects the
// press to add no call.
test('a call from the queue answers the overdue callback, and a callback closed meanwhile starts no call', async () => {
  const service = createService({ log: () => {} })
  const overdue = callbacks(service).getBy({ reason: 'Sabah yoğundu, öğleden sonra aransın' })
  // A negative number of days lies ahead, so this copy is due tomorrow. Its own id and the missing
  // reason keep it apart from the overdue one, which is later looked up by its reason.
  const tomorrow = callbacks(service).add({ ...overdue, id: 'tomorrow', reason: null, dueAt: daysAgo(-1) })
  // Reads both records afresh each time, so it has to stay a function; an array made here would
  // keep the first states.
  const states = () => [overdue.status, tomorrow.status]
  const { user } = await openScreen('/admin/call-center', { service, person: 'admin' })
  await user.type(await screen.findByPlaceholderText(/^İşletme, sahip/), 'Kestane')
  // Two rows are the header and the one business left by the filter. Without this wait, "Ara"
  // would still stand in several rows and the lookup by name would fail.
  await waitFor(() => expect(screen.getAllByRole('row')).toHaveLength(2))
  await user.dblClick(await button('Ara'))
  const result = await dialog('Arama Sonucu')
  await user.click(result.getByText('Ulaşıldı', { exact: true }))
  await user.click(result.getByRole('button', { name: 'Sonucu kaydet' }))
  await screen.findByText('Arama sonucu kaydedildi')
  // Only the callback that was already due is done; the one for tomorrow must survive the call.
  expect(states()).toEqual([CallbackStatus.Done, CallbackStatus.Pending])

  // Reopens the callback straight in the service, so that the card offers it again, and closes it
  // further down once its tab has been opened.
  Object.assign(overdue, { status: CallbackStatus.Pending })
  await user.click(await button('Kart'))
  await user.click(await screen.findByRole('tab', { name: /^Tekrar Aramalar/ }))
  Object.assign(overdue, { status: CallbackStatus.Done })
  const before = calls(service).all.length
  // The reason can stand in more than one place on the card; the last one is taken, and its list
  // item holds the button that belongs to this callback.
  const waiting = within((await screen.findAllByText(overdue.reason ?? '')).at(-1)?.closest('li') as HTMLElement)
  await user.click(waiting.getByRole('button', { name: 'Ara' }))
  await screen.findByText('Bu tekrar arama bu arada kapatıldı.')
  expect(calls(service).all).toHaveLength(before)
})

// The search for the next business is held while the agent opens another card and a note dialog.
// The heading then still has to be that of the card the agent chose.
test('"Sıradakini ara" leaves an agent alone who has opened another card meanwhile', async () => {
  const service = createService({ log: () => {} })
  const { user } = await openScreen('/admin/call-center', { service, person: 'admin' })
  const row = within(await screen.findByRole('row', { name: /^Pınar Gıda/ }))
  // Set after the row has been found, so that it is the request of "Sıradakini ara" that hangs and
  // not the loading of the queue.
  service.next.hold('/call-center/tenants')
  await user.click(await button('Sıradakini ara'))
  await user.click(row.getByRole('button', { name: 'Kart' }))
  await user.click(await button('Not ekle'))
  await dialog('Not Ekle')
  screen.getByRole('heading', { name: 'Pınar Gıda' })
  await user.click(await button('Vazgeç'))

  // Back in the queue with no other card opened in between, the same button does lead to a
  // business. This shows that the first press was set aside and that the button still works.
  await user.click(await screen.findByRole('link', { name: 'Arama Kuyruğu' }))
  await user.click(await button('Sıradakini ara'))
  await screen.findByRole('heading', { name: 'Kestane Pastanesi' })
})

// The text is typed once and then has to outlast Escape, a refused write and a failed reload of
// the card. The dialog is never reopened, so the last save can only succeed with the words typed
// at the start.
test('text typed during a call survives a stray key and a failed refresh', async () => {
  const service = createService({ log: () => {} })
  const { id } = service.demo.salon
  const { user } = await openScreen(`/admin/call-center/tenants/${id}`, { service, person: 'admin' })
  await user.click(await button('Not ekle'))
  const note = await dialog('Not Ekle')
  await user.click(note.getByRole('button', { name: 'Kaydet' }))
  note.getByText('Not metni zorunludur.')
  await user.type(note.getByLabelText(/^Metin/), 'Yazıcı durdu')
  // The dialog object is used again below, which works only if Escape has left the dialog open.
  await user.keyboard('{Escape}')
  // Both answers are used up by the first save: the same button, pressed again with the same text,
  // gets through.
  service.next.answer(409, { errorCode: 'CONFLICT' }, '/call-center/notes')
  // The card is fetched again after every write, and here that fails.
  service.next.answer(503, {}, `/call-center/tenants/${id}`)
  await user.click(note.getByRole('button', { name: 'Kaydet' }))
  await note.findByText('Kayıt çakışması oluştu, bilgileri kontrol edip tekrar deneyin.')
  await user.click(note.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Not eklendi')
  // One note after two presses: the refused attempt has left none behind.
  await screen.findByRole('tab', { name: 'Notlar (1)' })
})

// Each row gives the button that opens a dialog, the dialog's title, the label of its text field
// and the button that leaves it. The call is answered halfway through the typing, and its own
// dialog has to wait until the agent has left the open one.
test.each([
  ['Not ekle', 'Not Ekle', /^Metin/, 'Vazgeç'],
  ['Sonuç gir', 'Arama Sonucu', 'Not', 'Sonra gir'],
])('"%s": words typed while a call is being placed stay in their field', async (opener, title, label, leave) => {
  const service = createService({ log: () => {} })
  const { id } = service.demo.salon
  // A call without an outcome is what makes the card offer "Sonuç gir", which the second row of
  // the table needs.
  calls(service).add({ tenantId: id, method: CallProvider.Manual, startedAt: new Date().toISOString() })
  const { user } = await openScreen(`/admin/call-center/tenants/${id}`, { service, person: 'admin' })
  const first = async (name: string) => (await screen.findAllByRole('button', { name }))[0] as HTMLElement
  // Holds the placing of the call until `answer()` is run, so that the dialog is opened and half
  // filled while the call is still under way.
  const answer = service.next.hold('/call-center/calls')
  await user.click(await first('Telefonla ara'))
  await user.click(await first(opener))
  const field = (await dialog(title)).getByLabelText(label)
  await user.type(field, 'Yazıcı')
  answer()
  // The dial button is enabled again once the call has been placed; typing on before that would
  // not test the moment when the focus could be lost.
  await waitFor(async () => expect(await first('Telefonla ara')).toHaveProperty('disabled', false))
  // Types into whatever has the focus. `user.type` would click the field first and so hide a lost
  // focus; here "Yazıcı" and " dün durdu" join up only if the field has kept it.
  await user.keyboard(' dün durdu')
  expect(field).toHaveProperty('value', 'Yazıcı dün durdu')
  await user.click(await button(leave))
  // The result dialog of the call placed meanwhile opens only now, after the other one has been
  // left.
  await screen.findByText('Telefon uygulamasıyla arayın')
})

// A note begun for a failed exchange call moves to the call made by phone in its place. It is then
// kept for that call alone: a further call starts with an empty note, and reopening the earlier
// one brings the words back.
test('a half-entered result waits for its call, and moves along when that is made by phone instead', async () => {
  const service = createService({ log: () => {} })
  const { id } = service.demo.salon
  calls(service).add({
    tenantId: id,
    phoneNumber: '0535 000 38 07',
    method: CallProvider.Netsantral,
    status: CallStatus.Failed,
    startedAt: new Date().toISOString(),
  })
  const { user } = await openScreen(`/admin/call-center/tenants/${id}`, { service, person: 'admin' })
  const first = async (name: string) => (await screen.findAllByRole('button', { name }))[0] as HTMLElement
  // Works for both openers: "Sonuç gir" opens a call that exists, while "Telefonla ara" places a
  // new one and shows the dialog for it.
  const openNote = async (opener: string) => {
    await user.click(await first(opener))
    return (await dialog('Arama Sonucu')).getByLabelText('Not')
  }
  await user.type(await openNote('Sonuç gir'), 'Öğleden sonra müsait')
  await user.click((await dialog('Arama Sonucu')).getByRole('button', { name: 'Telefonla ara' }))
  await screen.findByText('Telefon uygulamasıyla arayın')
  expect((await dialog('Arama Sonucu')).getByLabelText('Not')).toHaveProperty('value', 'Öğleden sonra müsait')

  await user.click(await button('Sonra gir'))
  await seeCalls(service, id)
  // This is a further call, so the empty field shows that the draft belongs to one call and not to
  // the business.
  expect(await openNote('Telefonla ara')).toHaveProperty('value', '')
  await user.click(await button('Sonra gir'))
  const missing = () => screen.getAllByRole('button', { name: 'Sonuç gir' })
  // The card offers one "Sonuç gir" for each call of the business that has no outcome. Waiting for
  // that number makes sure the latest call is listed; before that, the second button would belong
  // to a different call.
  const { length } = calls(service).all.filter(({ tenantId, outcome }) => tenantId === id && !outcome)
  await waitFor(() => expect(missing()).toHaveLength(length))
  // The call that was made by phone, below the latest one.
  const [, byPhone] = missing()
  await user.click(byPhone as HTMLElement)
  expect((await dialog('Arama Sonucu')).getByLabelText('Not')).toHaveProperty('value', 'Öğleden sonra müsait')
})

// An empty trunk is refused while the exchange is switched on. After that, the connection test
// brings new data to the page, which must not overwrite the number typed but not yet saved.
test('a test of the exchange keeps what is typed, and an empty password keeps the stored one', async () => {
  const service = createService({ log: () => {} })
  const { user } = await openScreen('/admin/netsantral-config', { service, person: 'admin' })
  const trunk = await screen.findByLabelText('Santral numarası (trunk)')
  await user.clear(trunk)
  await user.click(await button('Kaydet'))
  await screen.findByText('Netsantral açıkken santral numarası (trunk) zorunludur.')
  await user.type(trunk, '8500001234')
  await user.click(await button('Bağlantıyı test et'))
  await screen.findByText(/^Son test: /)
  expect(trunk).toHaveProperty('value', '8500001234')
  await user.click(await button('Kaydet'))
  // Nothing was typed into the password field, so the stored password has to be unchanged while
  // the trunk is the new one.
  await waitFor(() => expect(exchange(service).single).toMatchObject({ trunk: '8500001234', password: 'santral-demo' }))
})

// The first fetch comes 40 seconds after the hook starts and the next one 60 seconds later, as
// long as the previous one returned true. A false ends the series.
test('the data of a ringing call is fetched automatically, until a retry makes no sense', async () => {
  vi.useFakeTimers()
  // Fake timers are global and would stall the waiting in later tests, so they are put back
  // whatever the result. `void` keeps the callback from returning a value.
  onTestFinished(() => void vi.useRealTimers())
  // Built outside the hook's callback, so that each render gets the same object.
  const call = {
    id: 'call',
    tenantId: 'business',
    startedAt: '',
    phoneNumber: '',
    method: CallProvider.Netsantral,
    status: CallStatus.Ringing,
    canSetOutcome: true,
  }
  const sync = vi.fn(async (_id: string) => true)
  renderHook(() => useAutomaticSync(call, sync))
  // Returns the total number of fetches so far, not those of this step. The steps add up, because
  // each one moves the same clock on.
  const askedAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return sync.mock.calls.length
  }
  // After 39 seconds nothing has been asked, after 40 once, and after 99 still once. The awaits in
  // the array run from left to right, which keeps the clock in order.
  expect([await askedAfter(39), await askedAfter(1), await askedAfter(59)]).toEqual([0, 1, 1])
  // Set before the second fetch falls due at 100 seconds, so that fetch is the one that returns
  // false; ten further minutes then bring no third.
  sync.mockResolvedValue(false)
  expect([await askedAfter(1), await askedAfter(600)]).toEqual([2, 2])
})

// The exchange's answer arrives after the agent has saved an outcome for the same call. The late
// answer knows nothing of that outcome and must not bring "Sonuç gir" back.
test('a result that was saved while the exchange was being asked stays', async () => {
  const service = createService({ log: () => {} })
  const { id } = service.demo.salon
  const [method, status] = [CallProvider.Netsantral, CallStatus.Ringing]
  const call = calls(service).add({ tenantId: id, method, status, startedAt: new Date().toISOString() })
  const { user } = await openScreen(`/admin/call-center/tenants/${id}`, { service, person: 'admin' })
  const missing = () => screen.findAllByRole('button', { name: 'Sonuç gir' })
  const before = await missing()
  // The first button has to be that of the call added above, since the held address carries its
  // id.
  await user.click(before[0] as HTMLElement)
  const result = await dialog('Arama Sonucu')
  const synced = service.next.hold(`/call-center/calls/${call.id}/sync`)
  await user.click(result.getByRole('button', { name: 'Senkronize et' }))
  await user.click(result.getByText('Ulaşıldı', { exact: true }))
  await user.click(result.getByRole('button', { name: 'Sonucu kaydet' }))
  // The saved outcome has to be visible before the held answer is released; otherwise the two
  // would not overlap in the intended order.
  await waitFor(async () => expect(await missing()).toHaveLength(before.length - 1))
  synced()
  await screen.findByText(SYNC_TEXTS.pending)
  // Checked again after the message, so the late answer has been handled by then and the call
  // still counts as having a result.
  expect(await missing()).toHaveLength(before.length - 1)
})

// The list was loaded with the old text, so the form can show the new one only if it fetches the
// note when it opens.
test("a colleague's changes made meanwhile stay", async () => {
  const service = createService({ log: () => {} })
  const [complaint] = notes(service).all.filter(note => note.type === CallNoteType.Complaint && !note.isResolved)
  if (!complaint) throw new Error('Nobody complains')
  const { user } = await openScreen('/admin/call-center/notes', { service, person: 'admin' })
  const entry = (await screen.findByText(complaint.body)).closest('li')
  if (!entry) throw new Error('The complaint stands in no list')
  complaint.body = 'Yazıcı değişti'
  await user.click(within(entry).getByRole('button', { name: 'Düzenle' }))
  expect(await screen.findByLabelText(/^Metin/)).toHaveProperty('value', 'Yazıcı değişti')
})

// The first press meets a row that is out of date: it is answered with a message, and the row
// shows the new number of calls. The second half starts "Sıradakini ara" and then a call by hand,
// whose dialog has to appear although the earlier search is answered later.
test('a business that a colleague has just called isn’t rung again unseen, and a begun call keeps its page', async () => {
  const service = createService({ log: () => {} })
  const { user } = await openScreen('/admin/call-center', { service, person: 'admin' })
  // Otherwise the call would move the business to another page.
  await user.type(await screen.findByRole('searchbox'), 'Pınar Gıda')
  await waitFor(() => expect(screen.getAllByRole('row')).toHaveLength(2))
  const row = within(screen.getByRole('row', { name: /^Pınar Gıda/ }))
  const tenantId = tenants(service).getBy({ name: 'Pınar Gıda' }).id
  // Added after the row has been drawn, so the page still shows the old number of calls when "Ara"
  // is pressed.
  calls(service).add({ tenantId, status: CallStatus.Answered, startedAt: new Date().toISOString() })
  await user.click(row.getByRole('button', { name: 'Ara' }))
  await screen.findByText(/^Kayıt bu arada değişti/)
  await row.findAllByText(`${calls(service).all.filter(call => call.tenantId === tenantId).length} arama`)

  // The held search is released only after the second press, which makes its answer arrive while
  // the call has already begun.
  const answer = service.next.hold('/call-center/tenants')
  await user.click(await button('Sıradakini ara'))
  await user.click(row.getByRole('button', { name: 'Ara' }))
  answer()
  await dialog('Arama Sonucu')
})

// A press on outdated figures refreshes the card and places no call. This is tried first with a
// colleague's call and then with the agent's own call whose answer was lost; in both cases one
// more press is needed after the figures have been shown.
test('a colleague’s call shows on the business’s card before the next one, which is made once after a lost answer', async () => {
  const service = createService({ log: () => {} })
  const { id } = service.demo.salon
  // The same path serves as the service's address and, with `/admin` in front, as that of the
  // page.
  const card = `/call-center/tenants/${id}`
  const { user } = await openScreen(`/admin${card}`, { service, person: 'admin' })
  // Waits until the button is enabled, because it is pressed several times in a row and a click on
  // a disabled button does nothing. The local `button` hides the helper of that name.
  const dial = async () => {
    const [button] = await screen.findAllByRole('button', { name: 'Telefonla ara' })
    await waitFor(() => expect(button).toHaveProperty('disabled', false))
    await user.click(button as HTMLElement)
  }
  await seeCalls(service, id)
  calls(service).add({ tenantId: id, status: CallStatus.Missed, startedAt: new Date().toISOString() })
  // Counted with the colleague's call included, so the agent's own call makes it exactly one more
  // at the end.
  const before = calls(service).all.length
  await dial()
  await seeChangedFigures()
  await seeCalls(service, id)
  expect(calls(service).all).toHaveLength(before)

  service.next.drop('/call-center/calls')
  // The first request looks for a callback, the second one would show the new call.
  service.next.hold(card)()
  // Keeps the card without the new call, so that the next press starts from outdated figures.
  service.next.hold(card)
  await dial()
  await screen.findByText(LOST_ANSWER)
  await dial()
  await seeChangedFigures()
  await seeCalls(service, id)
  await dial()
  await dialog('Arama Sonucu')
  // Three presses since the count was last checked, yet one call: the first made it, the second
  // showed it and the third opened its result.
  expect(calls(service).all).toHaveLength(before + 1)
})

// Every change made by a colleague costs the agent one more press: the first shows the longer
// complaint, the second the colleague's resolution, and only the third writes. "Arandı" is typed
// once and has to outlast both refusals.
test('what a colleague adds to a complaint, or its resolution, is shown before it is resolved', async () => {
  const service = createService({ log: () => {} })
  const complaint = notes(service).getBy({ type: CallNoteType.Complaint, isResolved: false })
  const { user } = await openScreen('/admin/call-center/notes', { service, person: 'admin' })
  const entry = (await screen.findByText(complaint.body)).closest('li') ?? document.body
  await user.click(within(entry).getByRole('button', { name: 'Çözüldü işaretle' }))
  await user.type(await screen.findByLabelText('Çözüm notu'), 'Arandı')
  // Looks the dialog up afresh for each press. The search stays inside it, because the list behind
  // has buttons with the same label.
  const save = () => user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Çözüldü işaretle' }))
  complaint.body += ' Parasını da geri istiyor.'
  await save()
  await seeChangedFigures()
  within(screen.getByRole('dialog')).getByText(/Parasını da geri istiyor/)
  expect(complaint.isResolved).toBe(false)
  Object.assign(complaint, { isResolved: true, resolutionNote: 'Ücret iade edildi' })
  await save()
  await seeChangedFigures()
  await screen.findByText('Ücret iade edildi')
  // The second press must not have replaced the colleague's resolution, which the agent had not
  // seen until then.
  expect(complaint.resolutionNote).toBe('Ücret iade edildi')
  await save()
  // Now that the resolution has been shown, the agent's own note may replace it.
  await waitFor(() => expect(complaint.resolutionNote).toBe('Arandı'))
})

// Both ways of settling a callback, calling and completing, are pressed on a row that still shows
// the old time. Neither may take effect: the callback stays pending and no call is added.
test.each(['Ara', 'Tamamla'])('"%s" waits until a colleague’s new time of a callback is shown', async step => {
  const service = createService({ log: () => {} })
  const before = calls(service).all.length
  const { user } = await openScreen('/admin/call-center/callbacks', { service, person: 'admin' })
  const overdue = callbacks(service).getBy({ reason: 'Sabah yoğundu, öğleden sonra aransın' })
  // The callbacks page is a table, hence `tr` here, whereas the card lists them as `li`.
  const row = (await screen.findAllByText(overdue.reason ?? '')).at(-1)?.closest('tr')
  if (!row) throw new Error('Nobody waits')
  overdue.dueAt = daysAgo(-1)
  await user.click(within(row).getByRole('button', { name: step }))
  await seeChangedFigures()
  expect(overdue.status).toBe(CallbackStatus.Pending)
  expect(calls(service).all).toHaveLength(before)
})

// Signs in and shows the screen in two steps, since the test needs the query client itself to make
// the list reload at a chosen moment.
test('an agent’s form stays open when a colleague takes the agent off the list', async () => {
  const service = await signInToDemo({ person: 'admin' })
  const queryClient = createQueryClient()
  const user = showScreen('/admin/call-center/agents', queryClient)
  await user.click(await screen.findByRole('checkbox', { name: 'Pasifleri göster' }))
  const row = await screen.findByRole('row', { name: /^Burcu Ateş/ })
  await user.click(within(row).getByRole('button', { name: 'Düzenle' }))
  await user.type(await screen.findByLabelText(/^Soyad/), 'oğlu')
  const burcu = users(service).getBy({ firstName: 'Burcu' })
  burcu.isActive = false
  await queryClient.refetchQueries()
  // Waits until the row that opened the form has left the page; the save below then proves that
  // the form doesn't depend on it.
  await waitFor(() => expect(row.isConnected).toBe(false))
  await user.click(await button('Kaydet'))
  await screen.findByText('Temsilci güncellendi')
  // The typed ending is added to the stored surname, "Ateş" and "oğlu". The agent also stays
  // inactive, so saving the form doesn't undo the colleague's change.
  expect(burcu).toMatchObject({ lastName: 'Ateşoğlu', isActive: false })
})

// The service changes the password but its answer is dropped. The form still holds the former
// password as the current one, and the second press has to finish all the same.
test('a password whose change got no answer is changed once, and a second press says so', async () => {
  const service = await signInToDemo({ person: 'admin' })
  render(
    <QueryClientProvider client={createQueryClient()}>
      <ChangePasswordPage />
    </QueryClientProvider>,
  )
  const user = userEvent.setup()
  const current = screen.getByLabelText('Mevcut Şifre')
  await user.type(current, service.demo.people.admin.password)
  await user.type(screen.getByLabelText('Yeni Şifre'), 'yepyeni-1')
  await user.type(screen.getByLabelText('Yeni Şifre (Tekrar)'), 'yepyeni-1')
  service.next.drop('/auth/change-password')
  const change = await button('Şifreyi değiştir')
  await user.click(change)
  await waitFor(() => expect(service.demo.people.admin.password).toBe('yepyeni-1'))
  // Waits for the button to carry its usual label again, so that the second press doesn't fall
  // into the first request.
  await button('Şifreyi değiştir')
  await user.click(change)
  // The emptied field is the sign that the form has accepted the change as made.
  await waitFor(() => expect(current).toHaveProperty('value', ''))
})

// The row is still on the page when its agent no longer exists in the service. The message has to
// be exactly the one about the status, as a string matches the whole text.
test('an agent whom a colleague has deleted is gone, and the server is not', async () => {
  const service = createService({ log: () => {} })
  const { user } = await openScreen('/admin/call-center/agents', { service, person: 'admin' })
  const row = within(await screen.findByRole('row', { name: /^Burcu Ateş/ }))
  users(service).remove(users(service).getBy({ firstName: 'Burcu' }).id)
  await user.click(row.getByRole('button', { name: 'Pasifleştir' }))
  await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Pasifleştir' }))
  await screen.findByText('Durum değiştirilemedi.')
})
