import { expect, test } from 'vitest'
import { PaymentMethod } from '../renderer/services/enums/payments'
import { dayIn } from '../stand-ins/service/days'
import { takeOrder } from '../stand-ins/service/demo/orders'
import { checks, totalOf } from '../stand-ins/service/features/restaurant/checks'
import { clientOf } from '../stand-ins/service/testClient'
import { startProgram } from './program'
import { openPage, openPanel, signIn } from './steps'

test('an owner opens a terrace, and at night the printed figures agree with the receipts', async () => {
  const { page, context, server } = await startProgram()
  const { service } = server
  const { restaurant, people } = service.demo
  for (const { id } of checks(restaurant).all) checks(restaurant).remove(id)
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await openPage(page, 'Resto', 'Masa Ayarları')

  await page.getByRole('switch', { name: 'Çok markalı işletme' }).click()
  await button('Marka Ekle').click()
  await page.getByLabel('Marka Adı').fill('Burger Co')
  await button('Ekle').click()
  await button('Yeni Bölge').click()
  await page.getByLabel('Bölge Adı').fill('Teras')
  await page.getByLabel('Marka', { exact: true }).selectOption('Burger Co')
  await button('Ekle').click()
  await page.getByRole('button', { name: /^Teras/ }).click()
  const addTables = async () => {
    await button('Çoklu Masa Ekle').click()
    await page.keyboard.type('25')
    await button('25 Masa Oluştur').click()
  }
  await addTables()
  await page.getByText('25 masa oluşturuldu').waitFor()
  await addTables()
  await page.getByText('Yeni masa oluşturulmadı, 25 zaten vardı (atlandı)').waitFor()
  const table = page.getByRole('listitem').filter({ has: page.getByRole('heading', { name: 'Masa-03' }) })
  await table.getByRole('button', { name: 'Masa QR Kodu' }).click()
  await page.getByText('Burger Co · Teras').waitFor()
  await page.keyboard.press('Escape')

  const [waiter, owner] = [clientOf(service, people.staff), clientOf(service, people.owner)]
  const serve = async (dish: string) => {
    const check = takeOrder(restaurant, 'Masa-03', { [dish]: 2 })
    await waiter.post(`/pos/orders/${check.id}/pay`, { paymentMethod: PaymentMethod.CreditCard })
    return check
  }
  const [kept, givenBack] = [await serve('Adana Kebap'), await serve('Mercimek Çorbası')]
  const lira = (amount: number) => `${amount.toLocaleString('tr-TR', { minimumFractionDigits: 2 })} TL`
  await openPage(page, 'Resto', 'Günlük İşlemler')
  // After midnight the page opens with the evening before.
  await page.getByLabel('Tarih', { exact: true }).fill(dayIn(0))
  await expect.poll(() => page.getByText(lira(totalOf(kept) + totalOf(givenBack))).count()).toBeGreaterThan(3)
  await page.getByText('Tamamlanan2').waitFor()

  // The report on the screen is older than this reversal, but the printed one must include it.
  await owner.post(`/pos/orders/${givenBack.id}/reverse`, { reason: 'Soğuk geldi' })
  // The system's print dialog would hold everything up.
  await page.evaluate(() => {
    const { open } = window
    window.open = (...args) => {
      const view = open(...args)
      if (view) view.print = () => {}
      return view
    }
  })
  const opening = context.waitForEvent('page')
  await button('Gün Sonu Çıktısı Al').click()
  const paper = await opening
  const lines = (await paper.locator('.row, .total').allInnerTexts()).map(line => line.replace(/\s+/g, ' '))
  expect(lines).toEqual(
    expect.arrayContaining([
      'Tamamlanan 1',
      `Iptal/Iade (1 fis) -${lira(totalOf(givenBack))}`,
      `NET CIRO ${lira(totalOf(kept))}`,
      `Kart ${lira(totalOf(kept))}`,
    ]),
  )
  await page.getByText('İptal / İade (1 fiş)').waitFor()
})
