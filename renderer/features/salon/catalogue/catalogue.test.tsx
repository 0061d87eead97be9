import { screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { LOST_ANSWER, openScreen } from '@/testScreen'
import { packages } from '../../../../stand-ins/service/features/packages/packages'
import { specialDays } from '../../../../stand-ins/service/features/salon/calendarSettings'
import { salonServices } from '../../../../stand-ins/service/features/salon/salonServices'
import { units } from '../../../../stand-ins/service/features/salon/units'

const asSalonOwner = { person: 'salonOwner' } as const

type Press = [role: string, name: string | RegExp]
/**
 * The first press opens a card's menu and the second picks the edit entry in it. The pattern
 * matches the end of the button's name, since the start differs between records.
 */
const MENU: Press[] = [
  ['button', /: işlemler$/],
  ['menuitem', 'Düzenle'],
]

test.each([
  { path: '/services', table: salonServices, presses: MENU, save: 'Güncelle' },
  { path: '/chairs', table: units, presses: MENU, save: 'Güncelle' },
  { path: '/packages', table: packages, presses: [['button', 'Düzenle']] satisfies Press[], save: 'Guncelle' },
  {
    path: '/calendar-settings',
    table: specialDays,
    presses: [
      ['tab', 'Özel Günler'],
      ['button', /: düzenle$/],
    ] satisfies Press[],
    save: 'Kaydet',
  },
])(
  'editing in $path keeps what a colleague changed since the list was read',
  async ({ path, table, presses, save }) => {
    const { user, service } = await openScreen(path, asSalonOwner)
    const records = table(service.demo.salon).all
    // The change is made after a control has been found and before it is clicked, so it falls
    // between reading the list and opening the form. Changing every record means it doesn't matter
    // which one is first on the screen.
    for (const [role, name] of presses) {
      const [control] = await screen.findAllByRole(role, { name })
      for (const record of records) record.description = 'Yeni açıklama'
      if (control) await user.click(control)
    }
    // Waiting for the new text in a field proves the form holds the colleague's value before it is
    // saved.
    await screen.findByDisplayValue('Yeni açıklama')
    await user.click(screen.getByRole('button', { name: save }))
    await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
    for (const { description } of records) expect(description).toBe('Yeni açıklama')
  },
)

test('a service whose answer got lost is added once', async () => {
  const { user, service } = await openScreen('/services', asSalonOwner)
  await user.click(await screen.findByRole('button', { name: 'Yeni Hizmet' }))
  // Typing without clicking a field works only if the dialog puts the focus in the name field when
  // it opens.
  await user.keyboard('Perma')
  service.next.drop('/services')
  await user.click(screen.getByRole('button', { name: 'Ekle' }))
  await screen.findByText(LOST_ANSWER)
  await user.click(screen.getByRole('button', { name: 'Ekle' }))
  await screen.findByText('Hizmet başarıyla eklendi')
  // Two records would mean the second press counted as a new creation; none would mean neither
  // press was stored.
  expect(salonServices(service.demo.salon).all.filter(({ name }) => name === 'Perma')).toHaveLength(1)
})
