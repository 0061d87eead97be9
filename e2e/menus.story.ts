import { expect, test } from 'vitest'
import { startProgram } from './program'
import { isInSight } from './smallTill'
import { button, goTo, openPanel, signIn } from './steps'

const EXPECTED = {
  // An employee with the modules "Kasa", "Masa Sipariş" and "Mutfak", and those that these need.
  'emre@ihlamur.test':
    'Mod Seçimi, Panel Ana Sayfa, Müşteriler, Stok & Ürün, Ürünler, Satış & Sipariş, Anlık Satış, Depolar, Resto, Kasa, Masa Sipariş, Mutfak, Masa Ayarları, Menü Ayarları, Raporlar, Günlük İşlemler, Finans İşlemleri, Kasalar, Banka Hesapları, Paket Sipariş, Kurye ve Sipariş Ayarları, Kullanım Kılavuzu',
  'murat@korvanta.test':
    'Dashboard, İşletmeler, Bayiler, Kullanım Raporu, Onay Bekleyen, Modul Ayarlari, SMS Ayarları, Email Ayarları, Santral Ayarları, Toplu Gönderim, Canlı Görüşmeler, Bildirim Logları, Silme Talepleri, Yorum Moderasyonu, Pazaryeri Ayarları, Satıcı Hesap Onayları, Pazaryeri Ödemeleri, Ürün Onayları, Destek Talepleri, Katalog Yönetimi, Job Yönetimi, Çarşılar, İşletme Konumları, Çağrı Merkezi, Arama Kuyruğu, Tekrar Aramalar, Temsilciler, Tüm Aramalar, Şikayet & Talepler, Performans',
  'hakan@kadikoykurye.test':
    'Dashboard, Restoranlar, Onay Bekleyen, Toplu Gönderim, Bayi Ayarları, Filo Siparişleri, Kuryeler, Filo Raporları, Kurye Ücretleri',
}

test.each(Object.entries(EXPECTED))('%s sees exactly their menu', async (email, expected) => {
  const { page } = await startProgram()
  await signIn(page, email)
  if (email.includes('ihlamur')) await openPanel(page)
  const menu = page.getByRole('navigation', { name: 'Ana menü' })
  const closedGroup = menu.getByRole('button', { expanded: false }).first()
  await expect
    .poll(async () => {
      while (await closedGroup.isVisible()) await closedGroup.click()
      // Without the badges that count new entries.
      return (await menu.innerText())
        .split('\n')
        .filter(text => !/^\d+$/.test(text))
        .join(', ')
    })
    .toBe(expected)
})

test('a page begins at its top, and the menu scrolls to the page that a link opens', async () => {
  const { page } = await startProgram()
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await goTo(page, '/stock-movements')
  const documents = page.getByRole('table', { name: 'Stok Fişleri' }).getByRole('row')
  await documents.nth(1).waitFor()
  await goTo(page, '/checks')
  await button(page, 'Çek Al').waitFor()
  await page.getByRole('row').last().scrollIntoViewIfNeeded()
  await goTo(page, '/stock-movements')
  await documents.nth(1).waitFor()
  expect(await isInSight(page.getByRole('tab', { name: 'Satışı Yap' }))).toBe(true)

  const entry = { name: 'Kurye ve Sipariş Ayarları', exact: true }
  await goTo(page, '/courier/settings')
  await expect.poll(() => isInSight(page.getByRole('link', entry))).toBe(true)
  await goTo(page, '/dashboard')
  await button(page, 'Restoran').click()
  await page.getByRole('navigation', { name: 'Mod menüsü' }).waitFor()
  await goTo(page, '/courier/settings')
  await expect.poll(() => isInSight(page.getByRole('button', entry))).toBe(true)
})
