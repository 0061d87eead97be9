import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { LOST_ANSWER, openScreen } from '@/testScreen'
import { menuItems } from '../../../../stand-ins/service/features/menu/menu'
import { productGroups } from '../../../../stand-ins/service/features/printers/printers'
import { restoOrderSettings } from '../../../../stand-ins/service/features/restaurant/restoOrderSettings'
import { restoTables, restoZones } from '../../../../stand-ins/service/features/restaurant/restoTables'
import { createService } from '../../../../stand-ins/service/service'

/**
 * One service is shared by all tests here, so what one test stores can still be there for the
 * next.
 */
const service = createService({ log: () => {} })
const { restaurant } = service.demo
/**
 * Waits for the button to appear, and rejects if several match; buttons that repeat on a page are
 * therefore looked up within their row or dialog.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name })

test('a zone keeps its brand unless another is chosen', async () => {
  restoOrderSettings(restaurant).single.multiBrandEnabled = true
  const garden = restoZones(restaurant).getBy({ name: 'Bahçe' })
  // Copied out before the edits, since `garden` is the service's own record and is expected to
  // change with them.
  const { brandId } = garden
  expect(brandId).toBeTruthy()
  const { user } = await openScreen('/resto-tables', { service })
  // Looked up anew for each edit. The name matches the button that selects the zone, and the edit
  // button is its neighbour in the same `li`.
  const row = async () => within((await button(/^Bahçe/)).closest('li') ?? document.body)
  const edit = async (change: () => Promise<void>) => {
    await user.click((await row()).getByRole('button', { name: 'Düzenle' }))
    await change()
    await user.click(await button('Güncelle'))
    // The next edit may start only when this dialog is gone, or its buttons could be found in the
    // old one.
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  }
  await screen.findByRole('heading', { name: 'Markalar' })
  // Saving a change to another field must leave the brand alone; choosing "Marka yok" below must
  // clear it to null.
  await edit(async () => user.clear(await screen.findByLabelText('Açıklama')))
  expect(garden).toMatchObject({ brandId, description: '' })
  await edit(async () => user.selectOptions(await screen.findByLabelText('Marka'), 'Marka yok'))
  expect(garden).toMatchObject({ brandId: null })
})

test('a brand whose first answer got lost is added once', async () => {
  restoOrderSettings(restaurant).single.multiBrandEnabled = true
  const { user } = await openScreen('/resto-tables', { service })
  await user.click(await button('Marka Ekle'))
  await user.type(screen.getByLabelText(/^Marka Adı/), 'Ihlamur Pide')
  // Has to be set right before the click, so that it hits the request that adds the brand.
  service.next.drop('/resto-brands')
  await user.click(await button('Ekle'))
  await screen.findByText(LOST_ANSWER)
  // The brand is listed although its answer was lost, so the first request did take effect. The
  // second click must then end in success, not in a complaint about a duplicate.
  await screen.findByText('Ihlamur Pide')
  await user.click(await button('Ekle'))
  await screen.findByText('Marka eklendi')
})

test('a table is edited as it is now, and created once though the first answer got lost', async () => {
  const { user } = await openScreen('/resto-tables', { service })
  const named = (wanted: string) => restoTables(restaurant).all.filter(({ name }) => name === wanted)
  const card = (await screen.findByRole('heading', { name: 'Salon 2' })).closest('li') ?? document.body
  // Changed after the screen has loaded, so the 9 in the form shows that the record was read again
  // on opening.
  for (const table of named('Salon 2')) table.capacity = 9
  await user.click(within(card).getByRole('button', { name: 'Düzenle' }))
  expect(await screen.findByLabelText('Kapasite')).toHaveProperty('value', '9')
  await user.click(await button('İptal'))

  await user.click(await button('Yeni Masa'))
  await user.type(screen.getByLabelText('Masa Adı*'), 'Köşe')
  service.next.drop('/resto-tables')
  await user.click(await button('Ekle'))
  await screen.findByText(LOST_ANSWER)
  await user.click(await button('Ekle'))
  await screen.findByRole('heading', { name: 'Köşe' })
  // Counts in the service's data, where a second table from the repeated click would show up.
  expect(named('Köşe')).toHaveLength(1)
})

test('a table with an open bill stays occupied, and the owner reads why', async () => {
  const { user } = await openScreen('/resto-tables', { service })
  // The first table offered for freeing is expected to be one with an open bill.
  const [free] = await screen.findAllByRole('button', { name: 'Boşalt' })
  if (free) await user.click(free)
  // The card and the dialog both have a button "Boşalt", so the search is limited to the dialog.
  await user.click(within(screen.getByRole('alertdialog')).getByRole('button', { name: 'Boşalt' }))
  await screen.findByText('Masada açık adisyon var.')
  // The dialog closes even though the service refused, and the reason stays readable on the
  // screen.
  expect(screen.queryByRole('alertdialog')).toBeNull()
})

test('an administrator lays out a floor without seeing how it is served', async () => {
  const { user } = await openScreen(`/tenants/${restaurant.id}/setup/tables`, { service, person: 'admin' })
  await user.click(await button('Yeni Masa'))
  await user.type(screen.getByLabelText('Masa Adı*'), 'Kapı Önü')
  await user.click(await button('Ekle'))
  await screen.findByRole('heading', { name: 'Kapı Önü' })
  // Relies on the service appending new tables at the end of its list.
  expect(restoTables(restaurant).all.at(-1)).toMatchObject({ name: 'Kapı Önü', isActive: true })
  // Checked only after the new table has appeared: on a page still loading, these would be absent
  // anyway.
  expect(screen.queryByRole('button', { name: 'Boşalt' })).toBeNull()
  expect(screen.queryByRole('switch')).toBeNull()
})

test('guests may order straight to the kitchen, and the owner is warned of it', async () => {
  const settings = restoOrderSettings(restaurant).single
  const { user } = await openScreen('/resto-tables', { service })
  await user.click(await screen.findByRole('radio', { name: /^Doğrudan mutfağa/ }))
  await screen.findByText(/^Dikkat: Masadaki QR kod kalıcıdır/)
  // The switch toggles, so this relies on cleaning being off at the start.
  await user.click(screen.getByRole('switch', { name: 'Masa temizlik takibi' }))
  await screen.findByText('Masa temizlik takibi açıldı')
  expect(settings).toMatchObject({ tableQrOrderProcessing: 'auto_kitchen', requireTableCleaning: true })
})

test('a group of dishes loses its printers, but never its name', async () => {
  // Chosen for having printers, as clearing them would prove nothing otherwise. The first row on
  // the screen must be this same group, because its edit button is the one clicked.
  const group = productGroups(restaurant).all.find(({ printerSettingIds }) => printerSettingIds.length > 0)
  const { user } = await openScreen('/product-groups', { service })
  const [edit] = await screen.findAllByRole('button', { name: 'Düzenle' })
  if (edit) await user.click(edit)
  await user.click(await button('Seçimi temizle'))
  const name = screen.getByLabelText(/^Grup Adı/)
  await user.clear(name)
  // A lone blank counts as no name, so saving is refused.
  await user.type(name, ' ')
  await user.click(await button('Güncelle'))
  await screen.findByText('Grup adı zorunludur')
  await user.type(name, 'Ocakbaşı')
  await user.click(await button('Güncelle'))
  await screen.findByText('Ürün grubu başarıyla güncellendi')
  // The blank from the refused attempt is still in the field, which is why the stored name starts
  // with one.
  expect(group).toMatchObject({ name: ' Ocakbaşı', printerSettingIds: [] })
})

test('before a group is deleted, the owner reads how many dishes a colleague has put into it since', async () => {
  const group = productGroups(restaurant).add({ name: 'Kahvaltı' })
  const { user } = await openScreen('/product-groups', { service })
  const row = within(await screen.findByRole('row', { name: /^Kahvaltı/ }))
  // The dishes move after the list is on screen, so the 3 in the question can't come from what was
  // loaded at first. The menu needs at least three dishes for this.
  for (const dish of menuItems(restaurant).all.slice(0, 3)) dish.productGroupId = group.id
  await user.click(row.getByRole('button', { name: 'Sil' }))
  await screen.findByText(/Bu gruba atanmış 3 ürün/)
})
