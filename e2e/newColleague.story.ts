import { expect, test } from 'vitest'
import { startProgram } from './program'
import { openPage, openPanel, signIn } from './steps'

test('a new colleague sees and does what the owner allows, from the first sign-in on', async () => {
  const { page } = await startProgram()
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const toast = (text: string) => page.getByText(text, { exact: true }).first().waitFor()
  await signIn(page, 'derya@defne.test')
  await button('Mod Seçimi').click()
  await openPanel(page)
  await button('Modu Kapat ve Devam Et').click()
  await openPage(page, 'Personel & Hizmet', 'Personel')

  await button('Yeni Personel').click()
  await page.keyboard.type('Naz')
  await page.getByLabel('Soyad').fill('Işık')
  await page.getByLabel('Email').fill('naz@defne.test')
  await page.getByLabel('Sifre').fill('demo1234')
  await page.getByLabel('Telefon').fill('0538 000 77 01')
  await page.getByLabel('Unvan').fill('Kuaför')
  await page.getByText('Bağlarbaşı Şubesi').last().click()
  await button('Ekle').click()
  await toast('Personel basariyla eklendi')

  await page.getByRole('link', { name: 'Naz Işık' }).click()
  await button('Tumunu Kapat').click()
  await button(/^Randevular/).click()
  await page.getByText('1 modul acik, 9 otomatik dahil').waitFor()
  expect(await page.getByRole('button', { name: 'otomatik dahil' }).count()).toBe(9)
  await button('Kaydet').click()
  await toast('Modul yetkileri guncellendi')
  await page.getByRole('tab', { name: 'Vardiya', exact: true }).click()
  await button('Vardiya Ata').click()
  await button('Ata').click()
  await page.getByText(/^09:00 - 18:00/).waitFor()

  await openPage(page, 'Personel & Hizmet', 'Birimler')
  await button('Koltuk 2: personel ata').click()
  await page.getByRole('dialog').getByText('Naz Işık').click()
  await toast('Personel atandı')
  await button('Kapat').last().click()
  await page.getByText('Naz Işık (Ana)').waitFor()

  await button('Çıkış Yap').click()
  await signIn(page, 'naz@defne.test')
  await openPanel(page)
  await openPage(page, 'Finans İşlemleri', 'Hesap Hareketleri')
  await page.getByRole('heading', { name: 'Kazanclarim' }).waitFor()
  expect(await button('Yeni Islem').count()).toBe(0)
  await page.evaluate(() => {
    location.hash = '/staff'
  })
  await page.waitForURL(/#\/dashboard/)
})
