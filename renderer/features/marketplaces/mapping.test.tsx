import { screen, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { openScreen } from '@/testScreen'

test('a product matched by hand outlives other steps until it is saved, and is never offered as new', async () => {
  vi.stubGlobal('confirm', () => true)
  const { user } = await openScreen('/marketplace-integrations')
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  const isOfferedAsNew = (count: number) =>
    screen.findByRole('button', { name: `${count} Eşleşmeyen Ürünü Yeni Olarak Oluştur` })
  const card = within((await screen.findByText('Pazar Meydanı')).closest('li') ?? document.body)
  await user.click(card.getByRole('button', { name: 'Ürün Eşleştirmeleri' }))
  await user.click(screen.getByRole('tab', { name: 'Pazaryerinden İçe Aktar' }))
  await press('Pazaryerinden Ürünleri Çek')
  await isOfferedAsNew(19)

  await press(/^Eşleşen ürünümüz, Beyaz Çay Süzgeci No 81/)
  await user.keyboard('kuru soğan{Enter}')
  await isOfferedAsNew(18)
  await press('Tümünü Eşleştir')
  await screen.findByText('Eşleştirme tamamlandı')
  const create = await isOfferedAsNew(18)
  await vi.waitFor(() => expect(create).toHaveProperty('disabled', false))

  await user.click(create)
  await press('Tümünü Kaldır')
  const goods = within(screen.getByRole('table', { name: 'Eşleşmeyen ürünler' }))
  await user.click(goods.getByRole('checkbox', { name: 'Seç: Yeşil Baharat Seti No 82' }))
  await press('Yeni Ürün Olarak Oluştur (1)')
  await isOfferedAsNew(17)

  await press('Seçilenleri Kaydet')
  await screen.findByText(/^Kaydedildi: 1 yeni/)
  await user.click(screen.getByRole('tab', { name: 'Pazaryerinden İçe Aktar' }))
  await press('Pazaryerinden Ürünleri Çek')
  await isOfferedAsNew(17)
  await screen.findByRole('button', { name: /^Eşleşen ürünümüz, Beyaz Çay Süzgeci No 81: Kuru Soğan/ })
})
