import { screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { openScreen } from '@/testScreen'
import { createService } from '../../../../stand-ins/service/service'

test('a day that can’t be loaded is neither shown nor printed as zeros', async () => {
  const service = createService({ log: () => {} })
  const open = vi.spyOn(window, 'open')
  service.next.answer(500, {}, '/pos/dashboard')
  const { user } = await openScreen('/resto-dashboard', { service })
  await screen.findByText('Veriler yüklenirken bir hata oluştu. Lütfen tekrar deneyin.')
  expect(screen.queryByText('0,00 TL')).toBeNull()
  service.next.answer(500, {}, '/pos/dashboard')
  await user.click(screen.getByRole('button', { name: 'Gün Sonu Çıktısı Al' }))
  await screen.findByText('Güncel veriler alınamadı, gün sonu çıktısı yazdırılmadı.')
  expect(open).not.toHaveBeenCalled()
  open.mockRestore()
})
