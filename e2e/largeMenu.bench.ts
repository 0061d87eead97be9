/*
 * Measures how long the slowest key press takes while a menu holds a thousand extra dishes. The
 * dishes go straight into the service's data before sign-in. The pages are then used as a person
 * would, first to rename a dish, then to search the products. Both times are printed and not
 * compared with a limit, so a slow result doesn't fail the run.
 */
import { test } from 'vitest'
import { addMenuItem, menuCategories } from '../stand-ins/service/features/menu/menu'
import { slowestKey } from './keyTimes'
import { startProgram } from './program'
import { openPage, openPanel, signIn } from './steps'

test('editing a menu of a thousand dishes', async () => {
  const { page, server } = await startProgram()
  const { restaurant } = server.service.demo
  const [category] = menuCategories(restaurant).all
  for (let number = 1; number <= 1000; number++)
    addMenuItem(restaurant, { name: `Yemek ${number}`, price: number, categoryId: category?.id })
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await openPage(page, 'Resto', 'Menü Ayarları')
  // The name has to end in 1004, so adding another number of dishes above needs another pattern
  // here.
  await button(/^Çorbalar .*1004$/).click()

  await page
    .getByRole('row', { name: /^Mercimek/ })
    .getByRole('button', { name: 'Düzenle' })
    .click()
  const name = page.getByPlaceholder('Menü öğesi adı')
  const inName = await slowestKey(page, () => name.pressSequentially(' (büyük)', { delay: 60 }))
  await button('Güncelle').click()
  await button('Ürün Gruplarını Ayarla').click()
  const search = page.getByLabel('Ürün Ara')
  const inSearch = await slowestKey(page, () => search.pressSequentially('yemek 99', { delay: 60 }))
  console.table({ "a key in a dish's name": `at most ${inName} ms`, 'in the search': `at most ${inSearch} ms` })
})
