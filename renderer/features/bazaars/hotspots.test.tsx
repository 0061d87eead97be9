import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen } from '@/testScreen'
import { SECOND_PRESS_MS } from '@/ui/useCarefulSend'
import { wait } from '@/utils/wait'
import { sceneViewerPlaces } from '../../../stand-ins/service/features/bazaars/administration'
import { clientOf } from '../../../stand-ins/service/testClient'

async function openArasta() {
  const { user, service } = await openScreen('/admin/bazaars', { person: 'admin' })
  const admin = clientOf(service, service.demo.people.admin)
  const { id } = (await admin.get('/admin/bazaars')).data.find(({ slug }: { slug: string }) => slug === 'arasta')
  const row = within((await screen.findByText('Arasta')).closest('tr') ?? document.body)
  return {
    user,
    service,
    admin,
    id,
    hotspots: `/admin/bazaars/${id}/hotspots`,
    open: () => user.click(row.getByRole('button', { name: 'Hotspot Yönetimi' })),
    save: () => user.click(screen.getByRole('button', { name: 'Kaydet' })),
  }
}

test.each(['', 'Lokanta'])('a hotspot whose answer got lost is stored once, with the label "%s"', async label => {
  const { user, service, admin, hotspots, open, save } = await openArasta()
  await open()
  await user.click(await screen.findByRole('button', { name: 'Yeni Hotspot' }))
  await user.type(screen.getByLabelText('Mağaza ara'), 'Ihlamur')
  await screen.findByRole('option', { name: /^Ihlamur/ })
  await user.selectOptions(screen.getByRole('combobox', { name: /^Mağaza/ }), service.demo.restaurant.id)

  service.next.drop(hotspots)
  await save()
  await screen.findByRole('alert')
  if (label) {
    await user.type(screen.getByLabelText(/^Etiket/), label)
    await save()
    await screen.findByText(/^Önceki işlem kaydedilmiş olabilir/)
    await wait(SECOND_PRESS_MS)
  }
  await save()
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect((await admin.get(hotspots)).data).toMatchObject([{ label: label || null }])
})

test('after a conflict, nothing can be typed into the list that is about to be replaced', async () => {
  const { user, service, id, hotspots, open, save } = await openArasta()
  const placed = sceneViewerPlaces(service, id, service.demo.restaurant.id)
  await open()
  await user.type(await screen.findByLabelText(/^Etiket/), 'A-7')
  placed.concurrencyToken++
  // The hotspots are read and refused, and then the latest ones are fetched.
  for (const _ of ['read', 'save']) service.next.hold(hotspots)()
  const listed = service.next.hold(hotspots)
  await save()
  setTimeout(listed, 200)
  await screen.findByText(/^Birisi az önce değişiklik yaptı/)
  expect(screen.getByLabelText(/^Etiket/)).toHaveProperty('value', '')
})
