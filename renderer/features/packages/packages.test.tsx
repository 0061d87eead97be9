/*
 * Checks that a write doesn't go through on figures the user hasn't seen. Each test opens a real
 * screen, then changes the demo service's records directly, as a colleague on another device
 * would. The next press must show the changed figures, and most tests then look at the records to
 * prove that nothing was written.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { LOST_ANSWER, openScreen, seeChangedFigures } from '@/testScreen'
import { customerPackages, packages, sellPackage } from '../../../stand-ins/service/features/packages/packages'

async function openPackages() {
  const opened = await openScreen('/customers/nermin-ozturk')
  await opened.user.click(await screen.findByRole('tab', { name: 'Paketler' }))
  return opened
}

test('a session that a colleague has just used isn’t used again unseen, nor twice after a lost answer', async () => {
  const { user, service } = await openPackages()
  // This must be the package behind the first "Seans Kullan" button on the screen, as the test
  // edits one and clicks the other. The drop from 20 to 19 below confirms that they match.
  const sold = customerPackages(service.demo.restaurant).all.findLast(
    ({ customerId }) => customerId === 'nermin-ozturk',
  )
  const [open] = await screen.findAllByRole('button', { name: 'Seans Kullan' })
  if (open) await user.click(open)
  const dialog = within(await screen.findByRole('dialog', { name: 'Seans Kullan' }))
  dialog.getByText(/ 20 seans kaldi$/)
  // Goes round the screen, so the open dialog still says 20 while the service already counts one
  // use more.
  sold?.usages.push({ id: 'colleague', usageDate: '', serviceName: '', staffName: '', notes: '' })
  const use = dialog.getByRole('button', { name: 'Seans Kullan' })
  await user.click(use)
  await seeChangedFigures()
  dialog.getByText(/ 19 seans kaldi$/)
  // The single entry is the colleague's: the first press has only brought the new count to the
  // screen.
  expect(sold?.usages).toHaveLength(1)

  // The answer to the next use is lost, and the user presses again. One use by the colleague and
  // one from this dialog make 2; booking the repeated press as well would make 3.
  service.next.drop(`/customer-packages/${sold?.id}/use`)
  await user.click(use)
  await dialog.findByText(LOST_ANSWER)
  await user.click(use)
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(sold?.usages).toHaveLength(2)
})

test('a package whose price was just raised leaves the customer no debt that nobody saw', async () => {
  const { user, service } = await openPackages()
  await user.click(await screen.findByRole('button', { name: 'Paket Sat' }))
  const sale = within(screen.getByRole('dialog', { name: 'Paket Sat' }))
  await user.selectOptions(
    sale.getByLabelText(/^Paket Secin/),
    await sale.findByRole('option', { name: /^3 Mutfak Atölyesi/ }),
  )
  const { restaurant } = service.demo
  const count = customerPackages(restaurant).all.length
  // The price changes after the choice has filled in the old one. The amount stays at 2700, so the
  // refreshed price of 3000 leaves the 300 expected below.
  packages(restaurant).getBy({ name: '3 Mutfak Atölyesi' }).price = 3000
  await user.click(sale.getByRole('button', { name: 'Paketi Sat' }))
  await seeChangedFigures()
  sale.getByText('Kalan tutar (₺300,00) musteri bakiyesine eklenecektir.')
  expect(customerPackages(restaurant).all).toHaveLength(count)
})

test('a package that a colleague has just sold isn’t deleted unseen', async () => {
  const { user, service } = await openScreen('/packages')
  const { restaurant } = service.demo
  const offer = packages(restaurant).getBy({ name: 'Tanışma Kahvesi' })
  const card = (await screen.findByRole('heading', { name: 'Tanışma Kahvesi' })).closest('li')
  await user.click(within(card ?? document.body).getByRole('button', { name: 'Sil' }))
  // The sale comes after the confirmation has opened, so the page's own check on active customers
  // has already passed with the old count.
  sellPackage(restaurant, 'nermin-ozturk', { packageId: offer.id, paidAmount: 0, paymentDetails: [] })
  await user.click(screen.getByRole('button', { name: 'Evet, Sil' }))
  await seeChangedFigures()
})

test('a package isn’t sold at a price that was meant for another number of sessions', async () => {
  const { user, service } = await openScreen('/packages')
  const offer = packages(service.demo.restaurant).getBy({ name: '3 Mutfak Atölyesi' })
  const before = offer.price
  const card = (await screen.findByRole('heading', { name: '3 Mutfak Atölyesi' })).closest('li')
  await user.click(within(card ?? document.body).getByRole('button', { name: 'Düzenle' }))
  // Adds a digit to the price, so that the form has a change to save. The session count then
  // changes underneath it, and the stored price must stay as it was.
  await user.type(await screen.findByLabelText(/^Fiyat/), '0')
  offer.sessionCount = 12
  await user.click(screen.getByRole('button', { name: 'Guncelle' }))
  await seeChangedFigures()
  expect(offer.price).toBe(before)
})
