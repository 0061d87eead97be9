import { expect, test } from 'vitest'
import { dayIn } from '../stand-ins/service/days'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { isInSight } from './smallTill'
import { button } from './steps'

const service = createService({ log: () => {} })
const seat = openOffice(service)

test('the calendar opens with the next customer in sight, and the lists of a dark mode can be read', async () => {
  const page = await seat(service.demo.people.salonOwner.email)
  await page.clock.setFixedTime(new Date(`${dayIn(0)}T15:55`))
  await button(page, 'Randevular').first().click()
  await expect.poll(() => isInSight(page.getByTitle(/^16:00 - /))).toBe(true)
  await button(page, 'Sonraki gün').click()
  await expect.poll(() => isInSight(button(page, 'Koltuk 1 09:00'))).toBe(true)

  // No picture of the page contains an opened list, so its colours are read.
  const colors = await page.getByRole('option', { name: 'Tum Durumlar' }).evaluate(option => {
    const { color, backgroundColor } = getComputedStyle(option)
    return [color, backgroundColor].map(fillStyle => {
      const canvas = new OffscreenCanvas(1, 1).getContext('2d')
      Object.assign(canvas ?? {}, { fillStyle })
      canvas?.fillRect(0, 0, 1, 1)
      return Array.from(canvas?.getImageData(0, 0, 1, 1).data ?? [], channel => channel / 255)
    })
  })
  const [ink = 0, background = 1] = colors.map(
    ([red = 0, green = 0, blue = 0]) => 0.2126 * red ** 2.2 + 0.7152 * green ** 2.2 + 0.0722 * blue ** 2.2,
  )
  expect(colors.map(([, , , alpha]) => alpha)).toEqual([1, 1])
  expect((ink + 0.05) / (background + 0.05)).toBeGreaterThan(4.5)
})
