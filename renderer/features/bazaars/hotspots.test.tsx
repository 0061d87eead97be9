import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen } from '@/testScreen'
import { clientOf } from '../../../stand-ins/service/testClient'

test('a hotspot whose answer got lost is stored once', async () => {
  const { user, service } = await openScreen('/admin/bazaars', { person: 'admin' })
  const admin = clientOf(service, service.demo.people.admin)
  const { id } = (await admin.get('/admin/bazaars')).data.find(({ slug }: { slug: string }) => slug === 'arasta')
  const row = (await screen.findByText('Arasta')).closest('tr') ?? document.body
  await user.click(within(row).getByRole('button', { name: 'Hotspot Yönetimi' }))
  await user.click(await screen.findByRole('button', { name: 'Yeni Hotspot' }))
  await user.type(screen.getByLabelText('Mağaza ara'), 'Ihlamur')
  await screen.findByRole('option', { name: /^Ihlamur/ })
  await user.selectOptions(screen.getByRole('combobox', { name: /^Mağaza/ }), service.demo.restaurant.id)

  const save = () => user.click(screen.getByRole('button', { name: 'Kaydet' }))
  const hotspots = `/admin/bazaars/${id}/hotspots`
  service.next.drop(hotspots)
  await save()
  await screen.findByRole('alert')
  await save()
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect((await admin.get(hotspots)).data).toHaveLength(1)
})
