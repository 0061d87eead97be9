/*
 * Plays one long story on two pages, the head office's and the branch's, that share one service,
 * so what one page changes must appear on the other. The head office drops a branch and makes an
 * invitation code, which the branch types in to join. The comparison table and a switch into the
 * branch's account then confirm the new link, so each step needs the one before it.
 */
import { expect, test } from 'vitest'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, goTo, see } from './steps'

const service = createService({ log: () => {} })
const { people } = service.demo
const open = openOffice(service)

test('a branch leaves its head office, comes back with a code, is compared and visited', async () => {
  const head = await open('selin@ihlamur.test', '/branch-system')
  const comparison = head.getByRole('heading', { name: 'Şube Karşılaştırma Raporları' })
  await comparison.waitFor()
  await button(head, 'Şubeyi Çıkar').click()
  await button(head, 'Kaldır').click()
  await see(head, 'Bağlantı kaldırıldı')
  await comparison.waitFor({ state: 'detached' })
  const invitations = head.getByRole('table', { name: 'Davet Kodlarım' }).getByRole('row')
  // count() doesn't wait for the table to load, so a second row must be there first. A count taken
  // too early would spoil the check for one more row.
  await invitations.nth(1).waitFor()
  const before = await invitations.count()
  await button(head, 'Davet Kodu Oluştur').click()
  await button(head, 'Oluştur').click()
  await see(head, 'Davet kodu oluşturuldu')
  await expect.poll(() => invitations.count()).toBe(before + 1)
  // A locator is looked up anew at each use. The later wait for the used code relies on its row
  // still being the second one.
  const newest = invitations.nth(1)
  await newest.getByRole('cell', { name: 'Aktif', exact: true }).waitFor()
  const code = (await newest.locator('.font-mono').innerText()).trim()

  const branch = await open('derya@defne.test', '/branch-system')
  await button(branch, 'Şube Sistemine Katıl').click()
  // Joining must also work with a code typed in small letters and with a gap: ABCD1234 is entered
  // as "abcd 1234".
  await branch.getByLabel('Davet Kodu').fill(`${code.slice(0, 4)} ${code.slice(4)}`.toLowerCase())
  await button(branch, 'Katıl').click()
  await see(branch, 'Ihlamur Lokantası işletmesine katıldınız.')
  await goTo(head, '/settings')
  await see(head, 'Uygulama ve işletme ayarlarını yönetin')
  await goTo(head, '/branch-system')
  await newest.getByRole('cell', { name: 'Kullanıldı', exact: true }).waitFor()
  await newest.getByRole('cell', { name: 'Defne Güzellik Salonu', exact: true }).waitFor()

  const table = head.getByRole('table', { name: 'Şube karşılaştırması: Gelir' })
  await table.getByRole('row', { name: /Ihlamur Lokantası Ana/ }).waitFor()
  // Turns the day around for the report: 05.03.2025 becomes 2025-03-05.
  const dayIn = async (name: string) => (await head.getByLabel(name).inputValue()).split('.').reverse().join('-')
  const period = { startDate: await dayIn('Başlangıç'), endDate: await dayIn('Bitiş') }
  const own = (await clientOf(service, people.salonOwner).get('/transactions/report', { params: period })).data
  const income = own.totalIncome.toLocaleString('tr-TR', { minimumFractionDigits: 2 })
  await table.getByRole('row', { name: /Defne/ }).getByText(`₺${income}`).waitFor()

  await goTo(head, '/dashboard')
  await button(head, 'Restoran').click()
  await goTo(head, '/branch-system')
  const tab = (name: string) => head.getByRole('tab', { name })
  await tab('Sistem Ayarları').waitFor()
  await button(head, 'Hesaba Geç').click()
  await button(head, 'Geç').click()
  await see(head, 'Randevular')
  await expect.poll(() => tab('Sistem Ayarları').count()).toBe(0)
  await head.getByRole('banner').getByRole('button', { name: 'Defne Güzellik Salonu' }).click()
  await head
    .getByRole('listitem')
    .getByRole('button', { name: /^Ihlamur/ })
    .click()
  await head.getByRole('banner').getByRole('button', { name: 'Ihlamur Lokantası' }).waitFor()
})
