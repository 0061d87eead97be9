/*
 * Drives the purchasing screens by role and label, as a user would, against a demo service whose
 * records the tests also read and change directly. Those direct changes play a colleague who works
 * at the same moment, while `service.next` makes a coming request lose its answer, wait or fail.
 * Most checks therefore look at both sides: what the screen says, and what the service holds
 * afterwards. Order matters throughout: a colleague's change comes after the screen has read the
 * record, and `service.next` is set before the click that sends the request.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { PaymentMethod } from '@/services/enums/payments'
import { QuoteRequestStatus, SupplierQuoteStatus } from '@/services/enums/purchasing'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, openScreen, recordRequests, showScreen, signInToDemo } from '@/testScreen'
import { products } from '../../../stand-ins/service/features/products/products'
import { addOffer, offersFor } from '../../../stand-ins/service/features/purchasing/offers'
import { makeRequest, quoteRequests, selectLines } from '../../../stand-ins/service/features/purchasing/quoteRequests'
import { adjustSupplier, paySupplier } from '../../../stand-ins/service/features/suppliers/supplierAccounts'
import { suppliers } from '../../../stand-ins/service/features/suppliers/suppliers'
import { quotes } from '../../../stand-ins/service/features/trade/quotes'
import { balanceOf } from '../../../stand-ins/service/ledger'
import { createService } from '../../../stand-ins/service/service'

// The debt runs 5000, 4000, 3000, 2000 as the colleague pays 1000 three times, and ends at 1500
// after the user's own 500. A payment sent against an outdated debt must leave the balance alone
// and show the new debt instead.
test('a supplier is paid for the debt that the dialog shows, and once, whatever a colleague pays meanwhile', async () => {
  // Only `Date` is faked, so the timeouts behind `waitFor` and the `find` queries still run. The
  // clock has to be real again afterwards, even when the test fails, hence `onTestFinished`.
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const service = await signInToDemo()
  const { restaurant } = service.demo
  const { id } = suppliers(restaurant).add({ name: 'Ege Zeytincilik' })
  adjustSupplier(restaurant, id, 5000, { description: 'Açılış' })
  const payElsewhere = () => paySupplier(restaurant, id, { amount: 1000, paymentMethod: PaymentMethod.Cash })
  const queryClient = createQueryClient()
  const user = showScreen(`/suppliers/${id}`, queryClient)
  // Moves the clock on before it clicks, because the dialog tells a deliberate press from the
  // second half of a double click by the time between them. The default of 1000 ms counts as
  // deliberate, the 100 ms used below doesn't.
  const press = async (name = 'Ödemeyi Kaydet', pauseMs = 1000) => {
    const button = await screen.findByRole('button', { name })
    vi.setSystemTime(Date.now() + pauseMs)
    await user.click(button)
  }
  // The page must have shown 5.000 before the colleague pays; otherwise it might read 4.000 at
  // once and never be out of date.
  await screen.findByText('Borç: 5.000 ₺')
  payElsewhere()
  await press('Ödeme Yap')
  const amount = await screen.findByLabelText(/^Tutar/)
  // A held payment shows in three ways: the amount field takes over the new debt, a message says
  // that the record has changed, and the balance is still what the colleague left.
  const expectHeld = async (shown: string, owed: number) => {
    await waitFor(() => expect(amount).toHaveProperty('value', shown))
    await screen.findByText(/^Kayıt bu arada değişti/)
    expect(balanceOf(restaurant, id)).toBe(owed)
  }

  // The debt falls to 3000 and the queries read it again, yet the open dialog keeps 4.000: an
  // amount mustn't change under the user's eyes before a press.
  payElsewhere()
  await queryClient.refetchQueries()
  expect(amount).toHaveProperty('value', '4.000')
  await press()
  await expectHeld('3.000', 3000)
  // This press comes too soon after the notice and must do nothing. Had it paid the 3.000 on show,
  // the balance after the colleague's next 1000 couldn't be the 2000 that is expected below.
  await press('Ödemeyi Kaydet', 100)
  payElsewhere()
  await press()
  await expectHeld('2.000', 2000)

  await user.clear(amount)
  await user.type(amount, '500')
  // The answer is lost twice in a row. The first request already books the 500, so the page behind
  // goes from 2000 to 1500, and the retry mustn't book it again.
  for (const _ of ['payment', 'retry']) {
    service.next.drop(`/suppliers/${id}/account/payment`)
    await press()
    await screen.findByText(LOST_ANSWER)
    await screen.findByText('Borç: 1.500 ₺')
    // The dialog goes on showing the debt that the payment was made against. If it took over
    // 1.500, the next press would look like a new payment of a different debt.
    within(screen.getByRole('dialog')).getByText('Borç: 2.000,00 ₺')
  }
  // The third press is the first to get an answer. It closes the dialog, and 1500 proves that
  // three requests made one payment.
  await press()
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(balanceOf(restaurant, id)).toBe(1500)
})

// The first Enter creates the supplier but ends in an alert, and the second sends the same form
// again. The dialog may close only because the service recognises the repeat, so the name must be
// there once.
test('a supplier is entered once though the answer got lost', async () => {
  const { user, service } = await openScreen('/suppliers')
  await user.click(await screen.findByRole('button', { name: 'Yeni Tedarikçi' }))
  const dialog = within(await screen.findByRole('dialog'))
  await user.type(dialog.getByLabelText(/^Firma Adı/), 'Ege Zeytincilik')
  service.next.drop('/suppliers')
  await user.keyboard('{Enter}')
  await dialog.findByRole('alert')
  await user.keyboard('{Enter}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(suppliers(service.demo.restaurant).all.filter(({ name }) => name === 'Ege Zeytincilik')).toHaveLength(1)
})

test('the currently selected offers are bought once, although the answer got lost', async () => {
  const { user, service } = await openScreen('/quote-requests')
  const { restaurant } = service.demo
  const request = quoteRequests(restaurant).getBy({ status: 2 })
  // Reads the quotes anew on each call, so that it can be asked before and after a press.
  const made = () => quotes(restaurant).all.filter(({ quoteRequestId }) => quoteRequestId === request.id)
  await user.click(await screen.findByRole('button', { name: 'Karşılaştır' }))
  const dialog = within(await screen.findByRole('dialog'))
  const [first, second] = await dialog.findAllByRole('radio')
  const buy = () => dialog.getByRole('button', { name: 'Alış Teklifi Oluştur' })
  expect(buy()).toHaveProperty('disabled', true)
  // The second radio is clicked after the first to change the choice, so only the later one may be
  // bought. The fallback to `buy()` satisfies the type checker, as an array element may be
  // undefined.
  await user.click(first ?? buy())
  await user.click(second ?? buy())
  service.next.drop(`/supplier-quotes/requests/${request.id}/create-purchase-quote`)
  await user.click(buy())
  // The quote exists although its answer was lost. The button has to be usable again before the
  // second press, or that click would do nothing and prove nothing.
  await waitFor(() => expect(made()).toHaveLength(1))
  await waitFor(() => expect(buy()).toHaveProperty('disabled', false))
  await user.click(buy())
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // `toMatchObject` also compares the lengths of arrays, so this asks for exactly one quote with
  // exactly one line.
  expect(made()).toMatchObject([{ lines: [{ quantity: request.lines[0]?.quantity }] }])
})

// The user takes an offer for `bal` while a colleague takes `cay` from the other supplier. Buying
// is held back twice, for the colleague's choice and for a changed VAT rate, before both lines are
// bought in separate quotes.
test('two people choose offers for one request, and both choices are bought', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const lines = ['bal', 'cay'].map(productId => ({ productId, quantity: 10, unit: 'Adet', description: '' }))
  const { id, requestNo } = makeRequest(restaurant, { lines, status: QuoteRequestStatus.Collected })
  const priced = lines.map(line => ({ ...line, unitPrice: 100 }))
  // Both suppliers offer both products at the same price. Only the second offer is kept by name,
  // since the colleague chooses its second line, `cay`.
  const [, other] = suppliers(restaurant)
    .all.slice(0, 2)
    .map(seller => addOffer(restaurant, id, seller.id, priced))
  const tea = other?.lines[1]?.id ?? ''

  const { user, settled } = await openScreen('/quote-requests', { service })
  const row = within(await screen.findByRole('row', { name: new RegExp(requestNo) }))
  await user.click(row.getByRole('button', { name: 'Karşılaştır' }))
  const dialog = within(await screen.findByRole('dialog'))
  const [first = document.body] = await dialog.findAllByRole('radio')
  await user.click(first)
  // The colleague's choice arrives after the dialog has loaded, so the user hasn't seen it when
  // pressing the button.
  selectLines(restaurant, id, new Map([[tea, 3]]))
  await user.click(dialog.getByRole('button', { name: 'Alış Teklifi Oluştur' }))
  await screen.findByText(/^Kayıt bu arada değişti/)
  const made = () => quotes(restaurant).all.filter(({ quoteRequestId }) => quoteRequestId === id)
  // The second press of a double click.
  await user.click(dialog.getByRole('button', { name: 'Alış Teklifi Oluştur' }))
  expect(made()).toEqual([])
  // Takes the next press out of the double click's reach; while the faked clock stands still,
  // presses count as simultaneous.
  vi.setSystemTime(Date.now() + 1000)

  // A new VAT rate changes what the purchase costs, so this press must again buy nothing and show
  // the rate first.
  Object.assign(other?.lines[1] ?? {}, { vatRate: 20 })
  await user.click(dialog.getByRole('button', { name: 'Alış Teklifi Oluştur' }))
  await dialog.findByText('%20')
  expect(made()).toEqual([])
  vi.setSystemTime(Date.now() + 1000)

  // Waits for running requests to end, so that the colleague's 7 is set after them. The purchase
  // below must then use 7 rather than the earlier 3, next to the 10 of the user's own line.
  await settled()
  selectLines(restaurant, id, new Map([[tea, 7]]))
  await user.click(dialog.getByRole('button', { name: 'Seçimi Tamamla' }))
  await screen.findByText('Seçimler kaydedildi')
  await user.click(dialog.getByRole('button', { name: 'Alış Teklifi Oluştur' }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(made().map(quote => quote.lines.map(({ productId, quantity }) => [productId, quantity]))).toEqual([
    [['bal', 10]],
    [['cay', 7]],
  ])
})

// The offer is already marked as selected and the request as quoted to a customer, yet nothing has
// been bought. The purchase must be possible once here, and not be offered again after the dialogs
// are reopened.
test('offers are bought once, whatever their own states say', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const request = quoteRequests(restaurant).getBy({ status: QuoteRequestStatus.Collected })
  const [offer] = offersFor(restaurant, request.id)
  if (!offer?.lines[0]) throw new Error('The demo has no offers to compare.')
  selectLines(restaurant, request.id, new Map([[offer.lines[0].id, 1]]))
  offer.status = SupplierQuoteStatus.Selected
  // Some businesses send their customer a quote before they buy.
  request.status = QuoteRequestStatus.SaleQuoted

  const { user } = await openScreen('/quote-requests', { service })
  // Goes through the offer pool to the comparison and is used twice, so the second visit takes the
  // same path as the first.
  const compare = async () => {
    const row = within(await screen.findByRole('row', { name: new RegExp(request.requestNo) }))
    await user.click(row.getByRole('button', { name: 'Teklif Havuzu & Karşılaştırma' }))
    await user.click(await screen.findByRole('button', { name: 'Karşılaştır & Seç' }))
    await screen.findByRole('table', { name: 'Teklif Karşılaştırma' })
    return within(screen.getByRole('dialog', { name: 'Teklif Karşılaştırma' }))
  }
  const comparison = await compare()
  // Holding the answer keeps the purchase under way long enough to look at the dialog in that
  // state.
  const release = service.next.hold(`/supplier-quotes/requests/${request.id}/create-purchase-quote`)
  await user.click(await comparison.findByRole('button', { name: 'Alış Teklifi Oluştur' }))
  // An offer chosen now would look bought.
  const [cell] = comparison.getAllByRole('button', { pressed: false })
  await waitFor(() => expect(cell?.closest('[inert]')).not.toBeNull())
  release()
  await comparison.findByText('Alış Teklifleri Oluşturuldu')
  // Puts the status back to what it was before the purchase, so that the reopened comparison can't
  // learn from it that the offers were bought.
  request.status = QuoteRequestStatus.SaleQuoted
  // Closes from the last button in the document to the first, because the comparison was opened on
  // top of the pool.
  for (const close of screen.getAllByRole('button', { name: 'Kapat' }).toReversed()) await user.click(close)
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())

  const later = await compare()
  await later.findByText('Alış Teklifleri Oluşturuldu')
  expect(later.queryByRole('button', { name: 'Alış Teklifi Oluştur' })).toBeNull()
})

// Prices typed for two suppliers must both be saved before the comparison opens. One save is
// refused at first, which has to name its supplier and keep the comparison shut until a second
// press.
test('typed prices of all suppliers are compared, beside those of a colleague', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const lines = ['bal', 'cay'].map(productId => ({ productId, quantity: 10, unit: 'Adet', description: '' }))
  const { id, requestNo } = makeRequest(restaurant, { lines, status: QuoteRequestStatus.Collecting })
  const [first, second] = ['Ege Gıda', 'Bolu Yayla'].map(name =>
    addOffer(restaurant, id, suppliers(restaurant).add({ name }).id, lines),
  )
  const { user, settled } = await openScreen('/quote-requests', { service })
  const row = within(await screen.findByRole('row', { name: new RegExp(requestNo) }))
  await user.click(row.getByRole('button', { name: 'Talep Havuzu' }))
  const type = async (supplier: string, price: string) => {
    await user.click(await screen.findByRole('button', { name: new RegExp(`^${supplier}`) }))
    await user.type(await screen.findByLabelText(/^B.Fiyat: Süzme/), price)
  }
  await type('Ege Gıda', '398')
  await type('Bolu Yayla', '415')
  await settled()
  // The colleague prices another line of the same offer. Saving the typed 398 mustn't wipe out
  // this 50, which the last check looks for.
  Object.assign(first?.lines[1] ?? {}, { unitPrice: 50 })

  const compare = screen.getByRole('button', { name: 'Karşılaştır & Seç' })
  service.next.answer(409, { error: 'Teklif kilitli.' }, `/supplier-quotes/supplier-quotes/${second?.id}/lines`)
  await user.click(compare)
  await screen.findByText('Bolu Yayla: Teklif kilitli.')
  expect(screen.queryByRole('dialog', { name: 'Teklif Karşılaştırma' })).toBeNull()
  await user.click(compare)
  const dialog = within(await screen.findByRole('dialog', { name: 'Teklif Karşılaştırma' }))
  // Of 398 and 415 for the same product, the first is the lower and carries the badge.
  const offer = await dialog.findByRole('button', { name: /^Süzme.*Ege Gıda: 398,00 ₺$/ })
  within(offer).getByText('En Düşük')
  dialog.getByRole('button', { name: /^Süzme.*Bolu Yayla: 415,00 ₺$/ })
  dialog.getByRole('button', { name: /Ege Gıda: 50,00 ₺$/ })
})

// The request itself brings the product names, so opening and saving it mustn't load products.
test('a quote request is edited without reading the products that it names', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const request = quoteRequests(restaurant).getBy({ status: QuoteRequestStatus.Draft })
  // The callback yields the address of a product request and false for others; an empty list at
  // the end means that there were none.
  const read = recordRequests(service, ({ url }) => url.includes('/products') && url)
  const { user } = await openScreen('/quote-requests', { service })
  const row = within(await screen.findByRole('row', { name: new RegExp(request.requestNo) }))
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  const product = products(restaurant).get(request.lines[0]?.productId ?? '')
  await screen.findByRole('button', { name: `Ürün, satır 1: ${product.name}` })
  await user.type(screen.getByLabelText('Açıklama'), 'Acele')
  await user.click(screen.getByRole('button', { name: 'Güncelle' }))
  await screen.findByText('Teklif talebi güncellendi')
  expect(read).toEqual([])
})

// The 70 was meant for the old unit. With `Koli` it would order something else, so the first press
// only shows the new unit, and the second confirms the pair.
test('a quantity typed into a quote request isn’t sent with the unit that a colleague has just chosen', async () => {
  const { user, service } = await openScreen('/quote-requests')
  const request = quoteRequests(service.demo.restaurant).getBy({ status: QuoteRequestStatus.Draft })
  const [line] = request.lines
  // Kept as a number, because `line` is the service's own record and would show a changed quantity
  // at once.
  const before = line?.quantity
  const row = within(await screen.findByRole('row', { name: new RegExp(request.requestNo) }))
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  const quantity = await screen.findByLabelText('Miktar, satır 1')
  await user.clear(quantity)
  await user.type(quantity, '70')
  Object.assign(line ?? {}, { unit: 'Koli' })
  await user.click(screen.getByRole('button', { name: 'Güncelle' }))
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(screen.getByLabelText('Birim, satır 1')).toHaveProperty('value', 'Koli')
  expect(line?.quantity).toBe(before)
  await user.click(await screen.findByRole('button', { name: 'Güncelle' }))
  await screen.findByText('Teklif talebi güncellendi')
})

// Choosing a product can bring its unit along. When the product arrives late, it mustn't replace
// what the user has typed since.
test('in a quote request, a unit that is typed while the product is still being searched stays', async () => {
  const { user, service } = await openScreen('/quote-requests')
  await user.click(await screen.findByRole('button', { name: 'Yeni Talep' }))
  await user.click(screen.getByRole('button', { name: 'Kalem Ekle' }))
  const release = service.next.hold('/products')
  await user.click(screen.getByRole('button', { name: /^Ürün, satır 1/ }))
  // Enter is pressed while the search is still held, so the choice waits for the answer and the
  // user moves on.
  await user.keyboard('rize{Enter}{Tab}')
  const unit = screen.getByLabelText('Birim, satır 1')
  // Tabs on until the unit has the focus, however many controls lie between.
  while (document.activeElement !== unit) await user.tab()
  await user.clear(unit)
  await user.keyboard('Koli')
  release()
  await screen.findByRole('button', { name: /^Ürün, satır 1: Rize/ })
  expect(unit).toHaveProperty('value', 'Koli')
})
