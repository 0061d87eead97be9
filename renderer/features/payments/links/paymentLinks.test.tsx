import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { PaymentLinkStatus } from '@/services/enums/paymentLinks'
import { LOST_ANSWER, openScreen, seeChangedFigures } from '@/testScreen'
import { paymentLinks } from '../../../../stand-ins/service/features/payments/paymentLinks'
import { createService } from '../../../../stand-ins/service/service'

test('a link whose confirmation got lost goes out once, and a cancelled one no more', async () => {
  const { user, service } = await openScreen('/payment-links', { person: 'salonOwner' })
  const row = await screen.findByRole('row', { name: /Mart ayı bakım bedeli/ })
  await user.click(within(row).getByRole('button', { name: 'Gönder' }))
  const dialog = await screen.findByRole('dialog', { name: 'Ödeme Linkini Gönder' })
  const recipient = await within(dialog).findByLabelText('Alıcı Telefon')
  expect(within(recipient).getAllByRole('option')).toHaveLength(1)
  const link = paymentLinks(service.demo.salon).getBy({ description: 'Mart ayı bakım bedeli' })
  // Too early: the message can't be called back.
  await user.keyboard('{Enter}')
  // Set up after the early Enter and before the click, so that it is the answer to this sending
  // that gets lost.
  service.next.drop('/payment-links')
  const send = within(dialog).getByRole('button', { name: 'Gönder' })
  await user.click(send)
  await within(dialog).findByText(LOST_ANSWER)
  await user.click(send)
  await screen.findByText('Ödeme linki gönderildi — +90 534 000 31 21')
  // The second click repeats a request that had already arrived. One delivery shows that the
  // service took both for the same sending, and that the early Enter added none.
  expect(link.deliveries).toHaveLength(1)

  await user.click(within(row).getByRole('button', { name: 'İptal et' }))
  // A payment that came in too low must be read before the link is gone.
  link.status = PaymentLinkStatus.UnderReview
  // The question was opened for a pending link, so this first confirmation must not cancel it; the
  // changed status is shown instead.
  await user.click(await screen.findByRole('button', { name: 'Evet, İptal Et' }))
  await seeChangedFigures()
  expect(link.status).toBe(PaymentLinkStatus.UnderReview)
  // Now the user has seen the new status. A link under review may be cancelled, so the second
  // confirmation goes through.
  await user.click(screen.getByRole('button', { name: 'Evet, İptal Et' }))
  await waitFor(() => expect(link.status).toBe(PaymentLinkStatus.Cancelled))
})

test('an employee without the customers sends a link without being refused them', async () => {
  const service = createService({ log: () => {} })
  const { salon, people } = service.demo
  // Leaves the employee the payment links as the sole module, so the customer's record may not be
  // read.
  Object.assign(people.staff, { tenantId: salon.id, moduleKeys: ['paymentlinks'] })
  const { user } = await openScreen('/payment-links', { service, person: 'staff' })
  const row = await screen.findByRole('row', { name: /Mart ayı bakım bedeli/ })
  await user.click(within(row).getByRole('button', { name: 'Gönder' }))
  const dialog = within(await screen.findByRole('dialog', { name: 'Ödeme Linkini Gönder' }))
  // The field appears once loading has ended. It would stay away if the dialog waited for the
  // customer that this employee can't load.
  await dialog.findByLabelText('Alıcı Telefon')
  await user.click(dialog.getByRole('button', { name: 'Gönder' }))
  await screen.findByText(/^Ödeme linki gönderildi/)
  // Looks for the text about missing access rights, which would show that the customer was
  // requested after all.
  expect(screen.queryByText(/erişim yetkiniz/)).toBeNull()
})

test('a phone number that is typed while the customer is still being searched stays', async () => {
  const { user, service } = await openScreen('/payment-links', { person: 'salonOwner' })
  await user.click(await screen.findByRole('button', { name: 'Yeni Ödeme Linki' }))
  const form = within(await screen.findByRole('dialog'))
  // Holds back the answer to the customer search, so that the phone number can be typed before the
  // customer is known.
  const release = service.next.hold('/customers')
  const choose = async (typed: string) => {
    await user.click(form.getByRole('button', { name: /^Müşteri/ }))
    await user.keyboard(`${typed}{Enter}{Tab}`)
  }
  await choose('melike sönmez')
  const [name, phone] = [form.getByLabelText('Ad Soyad'), form.getByLabelText('Telefon')]
  // Typed between the choice and its answer. When the answer arrives it may fill in the name, but
  // must not overwrite this number.
  await user.type(phone, '0532 111 22 33')
  release()
  await waitFor(() => expect(name).toHaveProperty('value', 'Melike Sönmez'))
  expect(phone).toHaveProperty('value', '0532 111 22 33')
  // A customer chosen after the typing does replace the number; otherwise the new link would carry
  // the phone of someone else.
  await choose('nuray bilgin')
  await waitFor(() => expect(name).toHaveProperty('value', 'Nuray Bilgin'))
  expect(phone).not.toHaveProperty('value', '0532 111 22 33')
})
