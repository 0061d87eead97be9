import { fireEvent, screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useAuthStore } from '@/services/session'
import { openScreen } from '@/testScreen'
import { chosenSectors } from '../../../../stand-ins/service/features/salon/sectors'

test('typed details outlive a changed gallery, and the saved name is shown everywhere', async () => {
  const { user } = await openScreen('/salon-profile', { person: 'salonOwner' })
  const name = await screen.findByRole('textbox', { name: 'İşletme Adi' })
  await user.clear(name)
  await user.type(name, 'Defne Güzellik ')
  const [first] = screen.getAllByRole('button', { name: 'Sil' })
  if (first) await user.click(first)
  await screen.findByText('Gorsel silindi')
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'Sil' })).toHaveLength(3))
  expect(name).toHaveProperty('value', 'Defne Güzellik ')

  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Profil basariyla guncellendi')
  expect(name).toHaveProperty('value', 'Defne Güzellik')
  expect(useAuthStore.getState().tenant?.name).toBe('Defne Güzellik')
})

test('Escape keeps a picture that was chosen but not yet added', async () => {
  const { user } = await openScreen('/salon-profile', { person: 'salonOwner' })
  await user.click(await screen.findByRole('button', { name: 'Ekle' }))
  await user.upload(screen.getByLabelText('Gorsel'), new File(['x'], 'vitrin.png', { type: 'image/png' }))
  await user.keyboard('{Escape}')
  screen.getByRole('dialog')
})

test('after a refused upload, another picture is added at once', async () => {
  const { service, user } = await openScreen('/salon-profile', { person: 'salonOwner' })
  await user.click(await screen.findByRole('button', { name: 'Ekle' }))
  const dialog = within(screen.getByRole('dialog'))
  const add = async (name: string) => {
    await user.upload(dialog.getByLabelText('Gorsel'), new File(['x'], name, { type: 'image/png' }))
    await user.click(dialog.getByRole('button', { name: 'Ekle' }))
  }
  service.next.answer(503, {}, '/files/upload')
  await add('vitrin.png')
  await dialog.findByText('Gorsel yuklenirken hata olustu')
  await add('koltuk.png')
  await screen.findByText('Gorsel eklendi')
})

test('a sector that a colleague adds meanwhile stays', async () => {
  const { service, user } = await openScreen('/salon-profile', { person: 'salonOwner' })
  await user.click(await screen.findByRole('checkbox', { name: 'Kuaför' }))
  chosenSectors(service.demo.salon).add({ id: 'sektor-3' })
  await user.click(screen.getByRole('button', { name: 'Sektorleri Kaydet' }))
  await screen.findByText('Sektorler guncellendi')
  expect(chosenSectors(service.demo.salon).all.map(({ id }) => id)).toEqual(['sektor-1', 'sektor-3'])
})

test('a picture that is dropped while the order is on its way takes its place too', async () => {
  const { service } = await openScreen('/salon-profile', { person: 'salonOwner' })
  await screen.findAllByRole('button', { name: 'Sil' })
  const rows = () => [...document.querySelectorAll('li[draggable]')]
  const pictures = () => rows().map(row => row.querySelector('img')?.src)
  const [first, second, third, fourth] = pictures()
  const move = (from: number, to: number) => {
    fireEvent.dragStart(rows()[from] ?? document.body)
    fireEvent.drop(rows()[to] ?? document.body)
  }
  const release = service.next.hold('/salons/')
  move(0, 1)
  move(3, 2)
  release()
  await waitFor(() => expect(pictures()).toEqual([second, first, fourth, third]))
})
