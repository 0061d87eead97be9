/*
 * Drives the cargo screen as a user would and compares the result with the records of the service
 * behind it. The tests read and change those records directly, which lets them play a lost answer
 * or a colleague's change. Waiting for a button to be enabled or a row to appear comes before the
 * step that depends on it.
 */
import { act, screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, openScreen, showScreen, signInToDemo } from '@/testScreen'
import { cargoFirms, shipments } from '../../../stand-ins/service/features/cargo/shipments'

/**
 * Searches anew on each call, so it finds the button as it is now, and it throws when there is
 * none.
 */
const button = (name: string) => screen.getByRole('button', { name })

test('a shipment whose answer got lost keeps its form, and is made once', async () => {
  const { service, user } = await openScreen('/cargo')
  // A function and not a value, so that each call reads the service's present list.
  const sent = () => shipments(service.demo.restaurant).all
  const before = sent().length
  // The button stays disabled until an active firm has loaded, and a click before that would do
  // nothing.
  await waitFor(() => expect(button('Yeni Gönderi')).toHaveProperty('disabled', false))
  await user.click(button('Yeni Gönderi'))
  const form = within(screen.getByRole('dialog'))
  const fields = { 'Alıcı Adı': 'Ece Vural', Telefon: '5320004412', Adres: 'Çınar Sok. 8', İl: 'İzmir' }
  // Required labels carry a star, and the pattern includes it: 'İl*' matches the city but not the
  // district 'İlçe', which has no star.
  for (const [label, text] of Object.entries(fields))
    await user.type(form.getByLabelText(new RegExp(`^${label}\\*`)), text)
  // Must be set before the click, since it applies to the next request on this path.
  service.next.drop('/cargo/shipments')
  await user.click(button('Gönderi Oluştur'))
  // The alert shows that the first sending has failed in the user's eyes. The next click sends the
  // same form again.
  await form.findByRole('alert')
  await user.click(button('Gönderi Oluştur'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // One more than before, not two, although the form was sent twice. The phone was typed as
  // 5320004412 and is stored with a leading 0.
  expect(sent()).toHaveLength(before + 1)
  expect(sent().at(-1)).toMatchObject({ recipientName: 'Ece Vural', recipientPhone: '05320004412', codAmount: 0 })
})

test('a shipment isn’t given to a firm that a colleague has made passive meanwhile', async () => {
  const service = await signInToDemo()
  // Created here so that the test can invalidate the queries by hand.
  const client = createQueryClient()
  const user = showScreen('/cargo', client)
  await waitFor(() => expect(button('Yeni Gönderi')).toHaveProperty('disabled', false))
  await user.click(button('Yeni Gönderi'))
  const form = within(screen.getByRole('dialog'))
  // The same digits will do for every field, as long as none is blank. A blank one would be
  // refused before the firm is, and the expected text wouldn't appear.
  for (const label of ['Alıcı Adı', 'Telefon', 'Adres', 'İl'])
    await user.type(form.getByLabelText(new RegExp(`^${label}\\*`)), '5320004412')
  // Changes the service's record behind the screen's back; the open dialog still holds the old
  // list at this point.
  cargoFirms(service.demo.restaurant).getBy({ isDefault: true }).isActive = false
  // Brings the changed firm to the screen. Without it the dialog would still count the firm as
  // offered. `act` covers the state updates that the refetch causes.
  await act(() => client.invalidateQueries())
  await user.click(button('Gönderi Oluştur'))
  await form.findByText('Kargo firması seçiniz')
})

test('an edited firm keeps its password', async () => {
  const { service, user } = await openScreen('/cargo')
  const [firm] = cargoFirms(service.demo.restaurant).all
  // Copied before the edit, because `firm` itself is read again after saving. Both are compared
  // with the same literal, so a password that was missing from the start would fail too.
  const password = firm?.password
  await user.click(await screen.findByRole('tab', { name: 'Kargo Firmaları' }))
  await user.click((await screen.findAllByRole('button', { name: 'Düzenle' }))[0] ?? document.body)
  const code = await screen.findByLabelText('Müşteri Kodu')
  await user.clear(code)
  await user.type(code, '99')
  await user.click(button('Kaydet'))
  // Waits for the service's record and not for the screen, so the password is compared after the
  // save has arrived.
  await waitFor(() => expect(firm?.customerCode).toBe('99'))
  expect([firm?.password, password]).toEqual(['kargo-2026', 'kargo-2026'])
})

test('a new firm whose answer got lost keeps the chosen carrier', async () => {
  const { service, user } = await openScreen('/cargo')
  await user.click(await screen.findByRole('tab', { name: 'Kargo Firmaları' }))
  await waitFor(() => expect(button('Kargo Firması Ekle')).toHaveProperty('disabled', false))
  await user.click(button('Kargo Firması Ekle'))
  const carrier = await screen.findByLabelText(/^Kargo Firması\*/)
  // The check narrows the element's type so that `value` can be read.
  const chosen = carrier instanceof HTMLSelectElement ? carrier.value : ''
  const fields = { 'Gönderici Adı': 'Defne', Telefon: '5320004412', İl: 'İzmir' }
  for (const [label, text] of Object.entries(fields))
    await user.type(screen.getByLabelText(new RegExp(`^${label}\\*`)), text)
  service.next.drop('/cargo/settings')
  await user.click(button('Kaydet'))
  await screen.findByText(LOST_ANSWER)
  // The new row proves that the firm was stored although its answer got lost. Its carrier now has
  // a setting and no longer counts as free, yet the open form must keep it selected.
  await screen.findByRole('cell', { name: /^Defne/ })
  expect(carrier).toHaveProperty('value', chosen)
})
