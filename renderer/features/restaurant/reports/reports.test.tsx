/*
 * Tests the screen with a day's figures and its printout against a simulated service. printHtml is
 * replaced, so nothing is really printed and the page handed to it can be examined.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { afterAll, expect, test, vi } from 'vitest'
import { openScreen } from '@/testScreen'
import * as printing from '@/utils/printHtml'
import { createService } from '../../../../stand-ins/service/service'

/**
 * Both tests share this spy and nothing here clears its calls, so the test that expects none comes
 * first.
 */
const printHtml = vi.spyOn(printing, 'printHtml').mockReturnValue(null)
afterAll(() => printHtml.mockRestore())

test('a day that can’t be loaded is neither shown nor printed as zeros', async () => {
  const service = createService({ log: () => {} })
  service.next.answer(500, {}, '/pos/dashboard')
  const { user } = await openScreen('/resto-dashboard', { service })
  await screen.findByText('Veriler yüklenirken bir hata oluştu. Lütfen tekrar deneyin.')
  expect(screen.queryByText('0,00 TL')).toBeNull()
  // A prepared answer serves one request. The printout asks for the figures anew and needs its own
  // failure.
  service.next.answer(500, {}, '/pos/dashboard')
  await user.click(screen.getByRole('button', { name: 'Gün Sonu Çıktısı Al' }))
  await screen.findByText('Güncel veriler alınamadı, gün sonu çıktısı yazdırılmadı.')
  expect(printHtml).not.toHaveBeenCalled()
})

test('the day end is printed with its own figures, also if another day is chosen meanwhile', async () => {
  const { service, user } = await openScreen('/resto-dashboard')
  const revenue = async () => (await screen.findByText('Ort. Sipariş')).nextSibling?.textContent
  const shown = await revenue()
  const release = service.next.hold('/pos/dashboard')
  await user.click(screen.getByRole('button', { name: 'Gün Sonu Çıktısı Al' }))
  fireEvent.change(screen.getByLabelText('Tarih'), { target: { value: '2020-01-01' } })
  // The other day must be on screen before the held answer arrives, or the test couldn't tell
  // whose figures were printed.
  await waitFor(async () => expect(await revenue()).not.toBe(shown))
  release()
  await waitFor(() => expect(printHtml).toHaveBeenCalledWith(expect.stringContaining(`${shown}`), expect.anything()))
})
