import { expect, test } from 'vitest'
import { branches } from '../stand-ins/service/features/branches/branches'
import { stockDocuments } from '../stand-ins/service/features/stock/stockBooking'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, goTo, openPage, openPanel, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const open = openOffice(service)

test('changes by the owner reach an employee at work: other screens, then another branch', async () => {
  people.staff.moduleKeys = ['resto_orders', 'kitchen']
  const employee = await open(people.staff.email)
  await openPanel(employee)
  // The menu offers everything until the server has sent the employee's rights.
  await button(employee, 'Resto').waitFor()
  await button(employee, 'Tedarikçi').waitFor({ state: 'detached' })
  await openPage(employee, 'Resto', 'Mutfak')
  await see(employee, 'Mutfak Ekranı')
  await employee.clock.install()
  const workAMinuteLater = async () => {
    await employee.clock.fastForward(60_000)
    await employee.mouse.move(500, 300)
    await employee.mouse.move(510, 310)
  }

  const ofEmployee = `/staff/${people.staff.staffId}`
  const owner = await open(people.owner.email, ofEmployee)
  await button(owner, /^Mutfak/).click()
  await button(owner, /^Kasa Ekranı/).click()
  await button(owner, 'Kaydet').click()
  await see(owner, 'Modul yetkileri guncellendi')
  await workAMinuteLater()
  await see(employee, 'Erişim Kısıtlaması')
  await expect.poll(() => employee.getByRole('link', { name: 'Mutfak', exact: true }).count()).toBe(0)
  await openPage(employee, 'Resto', 'Kasa')

  await button(employee, /^Salon 4/).click()
  await button(employee, 'Ödemeyi Tamamla').waitFor()
  await goTo(owner, `${ofEmployee}?tab=info`)
  await owner.locator('label', { hasText: 'Çarşı Dükkânı' }).click()
  await button(owner, 'Kaydet').click()
  await see(owner, 'Personel guncellendi')
  await workAMinuteLater()
  await see(employee, 'Eldeki iş bitince şubeniz değişecek: Çarşı Dükkânı. Bekleyen: Kasa (Salon 4).')
  await button(employee, 'Ödemeyi Tamamla').click()
  await see(employee, 'Şubeniz değişti: Çarşı Dükkânı')
  await button(employee, /^Salon 1/).click()
  await button(employee, 'Ödemeyi Tamamla').click()
  const [moda, shop] = branches(restaurant).all
  const lastSales = () => stockDocuments(restaurant).all.slice(-2)
  await expect
    .poll(() => lastSales().map(({ totalAmount, branchId }) => [totalAmount, branchId]))
    .toEqual([
      [420, moda?.id],
      [240, shop?.id],
    ])
})
