import { screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, openScreen, readyButton, seeChangedFigures, showScreen, signInToDemo } from '@/testScreen'
import { campaigns } from '../../../stand-ins/service/features/salon/campaigns'
import { clientOf } from '../../../stand-ins/service/testClient'

test('an SMS whose answer got lost in the tab goes out once from the dialog', async () => {
  const { user, service } = await openScreen('/notifications')
  const api = clientOf(service, service.demo.people.owner)
  const logged = async () => (await api.get('/notifications/sms/logs')).data.value.totalCount
  const before = await logged()
  await user.type(await screen.findByLabelText(/^Telefon Numarası/), '0532 000 11 22')
  await user.type(screen.getByLabelText(/^Mesaj/), 'Hazır')
  service.next.drop('/notifications/sms')
  await user.click(screen.getAllByRole('button', { name: 'SMS Gönder' }).at(-1) ?? document.body)
  await screen.findByText(LOST_ANSWER)
  await user.click(screen.getAllByRole('button', { name: 'SMS Gönder' })[0] ?? document.body)
  await user.click(await screen.findByRole('button', { name: 'Gönder' }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(await logged()).toBe(before + 1)
  expect(screen.getByLabelText(/^Mesaj/)).toHaveProperty('value', '')
})

async function openCampaigns() {
  const service = await signInToDemo({ person: 'salonOwner' })
  const queryClient = createQueryClient()
  const user = showScreen('/notifications', queryClient)
  const release = service.next.hold('/services')
  await user.click(await screen.findByRole('tab', { name: 'Kampanya Bildirimi' }))
  const choose = async (text: string) => {
    await user.click(await screen.findByRole('button', { name: /^Kampanya:/ }))
    await user.type(await screen.findByRole('combobox', { name: 'Ara' }), `${text}{Enter}`)
  }
  const addToText = async (text: string) => {
    const field = screen.getByLabelText(/^SMS Mesaji/)
    await waitFor(() => expect(field.closest('fieldset')?.disabled).toBe(false))
    await user.type(field, text)
  }
  const announce = async () => {
    await user.click(await readyButton('Bildirim Turu Sec ve Gonder'))
    await screen.findByText('1 müşteriye SMS gönderilsin mi?')
  }
  await screen.findByLabelText('Müşteri ara')
  return { user, service, queryClient, release, choose, addToText, announce }
}

test('an announcement tells the campaign as it is now, and goes out once although it was corrected after a lost answer', async () => {
  const { user, service, release, choose, announce } = await openCampaigns()
  const { people, salon } = service.demo
  release()
  await choose('kışa')
  await user.type(screen.getByLabelText('Müşteri ara'), 'sönmez')
  await user.click(screen.getByLabelText(/^Tumunu Sec/))
  await announce()
  const campaign = campaigns(salon).getBy({ title: 'Kışa Bakımlı Gir' })
  campaign.discountPercentage = 10
  const send = () => user.click(screen.getByRole('button', { name: 'Gönder' }))
  await send()
  await seeChangedFigures()
  service.next.drop('/notifications/campaign/send')
  await send()
  await screen.findByText(LOST_ANSWER)
  await user.click(screen.getByRole('button', { name: 'Vazgeç' }))
  await user.type(screen.getByLabelText(/^SMS Mesaji/), ' Bekleriz')
  await announce()
  await send()
  await screen.findByText(/^Önceki işlem kaydedilmiş olabilir/)
  const { items } = (await clientOf(service, people.salonOwner).get('/notifications/sms/logs')).data.value
  const sent = items.filter(({ message }: { message: string }) => message.startsWith('Kışa'))
  expect(sent).toEqual([expect.objectContaining({ message: expect.stringContaining('%10 indirim') })])
})

test("an edited text doesn't announce to the next customers a discount that a colleague has changed since", async () => {
  const { user, service, queryClient, release, choose, addToText, announce } = await openCampaigns()
  release()
  await choose('kışa')
  await addToText(' Bekleriz')
  await user.type(screen.getByLabelText('Müşteri ara'), 'sönmez')
  const send = async () => {
    await user.click(screen.getByLabelText(/^Tumunu Sec/))
    await announce()
    await user.click(screen.getByRole('button', { name: 'Gönder' }))
  }
  await send()
  await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull())
  campaigns(service.demo.salon).getBy({ title: 'Kışa Bakımlı Gir' }).discountPercentage = 10
  await queryClient.refetchQueries({ queryKey: ['campaigns'] })
  await send()
  await seeChangedFigures()
})

test('edited texts stay until another campaign is chosen, and “all” selects only the listed customers', async () => {
  const { user, service, release, choose, addToText, announce } = await openCampaigns()
  const message = () => screen.getByLabelText<HTMLTextAreaElement>(/^SMS Mesaji/).value
  await choose('kışa')
  expect(message()).toMatch(/^Kışa Bakımlı Gir\n\n.*\n\n%20 indirim!\n\nKampanya tarihleri/)
  release()
  await waitFor(() => expect(message()).toContain('Hizmetler: Cilt bakımı, Kaş tasarımı'))
  await addToText(' Bekleriz')
  expect(message()).toMatch(/Bekleriz$/)
  await choose('gelin')
  expect(message()).toMatch(/^Gelin Paketi/)

  await user.type(screen.getByLabelText('Müşteri ara'), 'sönmez')
  const all = () => screen.getByLabelText<HTMLInputElement>(/^Tumunu Sec/)
  await user.click(all())
  expect(all().checked).toBe(true)
  await user.clear(screen.getByLabelText('Müşteri ara'))
  expect(all().checked).toBe(false)
  service.next.drop('/notifications/campaign/send')
  await announce()
  await user.click(screen.getByRole('button', { name: 'Gönder' }))
  await screen.findByText(LOST_ANSWER)
  await user.click(screen.getByRole('button', { name: 'Gönder' }))
  await screen.findByText('1 SMS gonderildi')
})

test('a campaign isn’t announced without its services while their names are still loading', async () => {
  const { user, release, choose } = await openCampaigns()
  await choose('kışa')
  await user.type(screen.getByLabelText(/^SMS Mesaji/), ' Bekleriz')
  await user.type(screen.getByLabelText('Müşteri ara'), 'sönmez')
  await user.click(screen.getByLabelText(/^Tumunu Sec/))
  const announce = screen.getByRole('button', { name: 'Bildirim Turu Sec ve Gonder' })
  expect(announce).toHaveProperty('disabled', true)
  release()
  await waitFor(() => expect(announce).toHaveProperty('disabled', false))
  expect(screen.getByLabelText<HTMLTextAreaElement>(/^SMS Mesaji/).value).toContain('Hizmetler: Cilt bakımı')
})

test('a tab keeps its filter while another tab is open', async () => {
  const { user } = await openScreen('/notifications')
  const open = async (name: string) => user.click(await screen.findByRole('tab', { name }))
  await open('SMS Geçmişi')
  const state = await screen.findByRole('combobox', { name: 'Durum' })
  await user.selectOptions(state, 'Başarısız')
  await screen.findByText('Numara kullanımda değil')
  await open('Zamanlanmış')
  await open('SMS Geçmişi')
  expect(await screen.findByRole('combobox', { name: 'Durum' })).toBe(state)
  expect(state).toHaveProperty('value', 'false')
})
