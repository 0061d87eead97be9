/*
 * Takes one fiscal register from the form to the list: its connection is tested with the virtual
 * register on and then off, and it is saved, made passive and tested again.
 */
import { expect, test } from 'vitest'
import { startVirtualRegister } from '../stand-ins/fiscal/virtualRegister'
import { startProgram } from './program'
import { openPage, openPanel, signIn } from './steps'

test('a fiscal register is added, tested and switched off', async () => {
  const { page } = await startProgram()
  const register = await startVirtualRegister(4000)
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await openPage(page, 'Resto', 'Yazar Kasa')

  await page.getByRole('button', { name: 'Yeni Yazar Kasa' }).click()
  await page.getByLabel('Yazar Kasa Adi').fill('Bahçe Kasası')
  const brand = page.getByRole('combobox', { name: 'Marka' })
  await brand.selectOption('beko')
  // `isVisible` answers at once without waiting, hence the poll.
  await expect.poll(() => page.getByText('Desteklenen tipler: USB, Seri.').isVisible()).toBe(true)
  await brand.selectOption('simulator')
  await page.getByLabel('Entegrasyon Modu').selectOption('Entegre')
  await page.getByLabel('IP Adresi').fill('127.0.0.1')
  const testForm = page.getByRole('button', { name: 'Bağlantıyı Test Et' })
  await testForm.click()
  await page.getByText('✓ Sanal yazar kasa çevrimiçi.').waitFor()
  // The form stays unchanged between the two tests, so only the switched-off register can explain
  // the new result.
  await register.switchOff()
  await testForm.click()
  await page.getByText('✕ Sanal yazar kasaya bağlanılamadı').waitFor()
  // A failed test doesn't keep the register from being saved.
  await page.getByRole('button', { name: 'Kaydet' }).click()

  const row = page.getByRole('row', { name: /^Bahçe Kasası/ })
  await row.getByRole('button', { name: 'Aktif' }).click()
  await row.getByRole('button', { name: 'Pasif' }).waitFor()
  // A passive register can still be tested, and the message now starts with its name.
  await row.getByRole('button', { name: 'Baglantiyi Test Et' }).click()
  await page.getByText('Bahçe Kasası: Sanal yazar kasaya bağlanılamadı').waitFor()
})
