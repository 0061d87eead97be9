import { screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen, signInToDemo } from '@/testScreen'
import { catalogItems, catalogs } from '../../../stand-ins/service/features/store/catalogues'

test('two quick moves of a catalogue’s items both count', async () => {
  const service = await signInToDemo()
  const { restaurant } = service.demo
  const { id: catalogId } = catalogs(restaurant).add({ name: 'Yaz' })
  for (const [displayOrder, name] of ['Sepet', 'Tepsi', 'Örtü'].entries())
    catalogItems(restaurant).add({ catalogId, name, displayOrder })
  // Reads the order from the service's own records, so the test checks what was saved and not just
  // what is drawn.
  const order = () =>
    catalogItems(restaurant)
      .all.filter(item => item.catalogId === catalogId)
      .toSorted((a, b) => a.displayOrder - b.displayOrder)
      .map(({ name }) => name)
  const { user } = await openScreen(`/katalog/${catalogId}`, { service })
  const move = async (name: string) => user.click(await screen.findByRole('button', { name }))
  await move('Yukarı taşı: Örtü')
  await waitFor(() => expect(order()).toEqual(['Sepet', 'Örtü', 'Tepsi']))
  // The catalogue isn't fetched again before the next move.
  service.next.hold('/catalog/catalogs')
  // The arrows are disabled while a move is being sent, and a click on a disabled button would do
  // nothing.
  await waitFor(() =>
    expect(screen.getByRole('button', { name: 'Yukarı taşı: Örtü' })).toHaveProperty('disabled', false),
  )
  // From the old order Sepet, Tepsi, Örtü this move would give Sepet, Örtü, Tepsi again; only the
  // updated cache puts Örtü first.
  await move('Yukarı taşı: Örtü')
  await waitFor(() => expect(order()).toEqual(['Örtü', 'Sepet', 'Tepsi']))
})
