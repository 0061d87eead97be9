import { screen, waitFor, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { openScreen } from '@/testScreen'
import { mappingsOf } from '../../../stand-ins/service/features/marketplaces/catalogue'
import { connections } from '../../../stand-ins/service/features/marketplaces/connections'
import { products } from '../../../stand-ins/service/features/products/products'

// The count of unmatched products traces the flow: 19 at first, 18 after one is matched by hand,
// 17 after another is created, and still 17 once the choice is saved and the page fetched anew.
test('a product matched by hand outlives other steps until it is saved, and is never offered as new', async () => {
  vi.stubGlobal('confirm', () => true)
  const { user } = await openScreen('/marketplace-integrations')
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  // The count is part of the button's name, so this waits until exactly that many rows are
  // unmatched.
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
  // The finished run fetches the page again. Still 18 here means that the refetch has not dropped
  // the unsaved choice.
  const create = await isOfferedAsNew(18)
  // The button exists but stays disabled during the refetch, and a click in that time would open
  // nothing.
  await waitFor(() => expect(create).toHaveProperty('disabled', false))

  await user.click(create)
  // The dialog starts with every row ticked, so they are cleared first to create just one product.
  await press('Tümünü Kaldır')
  const goods = within(screen.getByRole('table', { name: 'Eşleşmeyen ürünler' }))
  await user.click(goods.getByRole('checkbox', { name: 'Seç: Yeşil Baharat Seti No 82' }))
  await press('Yeni Ürün Olarak Oluştur (1)')
  await isOfferedAsNew(17)

  await press('Seçilenleri Kaydet')
  await screen.findByText(/^Kaydedildi: 1 yeni/)
  // Saving discards the fetched page and shows the other tab. After a new fetch the match can only
  // come from the service, not from a choice left in the screen.
  await user.click(screen.getByRole('tab', { name: 'Pazaryerinden İçe Aktar' }))
  await press('Pazaryerinden Ürünleri Çek')
  await isOfferedAsNew(17)
  await screen.findByRole('button', { name: /^Eşleşen ürünümüz, Beyaz Çay Süzgeci No 81: Kuru Soğan/ })
})

test('a mapping that is edited or saved with others keeps what was corrected meanwhile', async () => {
  const { service, user } = await openScreen('/marketplace-integrations')
  const { restaurant } = service.demo
  const card = within((await screen.findByText('Pazar Meydanı')).closest('li') ?? document.body)
  const [first, second] = mappingsOf(restaurant, connections(restaurant).getBy({ displayName: 'Pazar Meydanı' }).id)
  const [onion, rice] = ['Kuru Soğan', 'Baldo Pirinç 1 kg'].map(name => products(restaurant).getBy({ name }).id)
  if (!first || !second || !onion || !rice) throw new Error('The demo lacks mapped products.')
  const [firstName, secondName] = [first, second].map(({ productId }) => products(restaurant).get(productId).name)
  const openTab = (name: string) => user.click(screen.getByRole('tab', { name }))
  const save = () => screen.getByRole('button', { name: 'Seçilenleri Kaydet' })

  await user.click(card.getByRole('button', { name: 'Ürün Eşleştirmeleri' }))
  await openTab('Pazaryerinden İçe Aktar')
  await user.click(screen.getByRole('button', { name: 'Pazaryerinden Ürünleri Çek' }))
  // This choice stays unsaved in the import tab while the first mapping is edited in the other
  // one.
  await user.click(await screen.findByRole('button', { name: new RegExp(`^Eşleşen ürünümüz, ${secondName}`) }))
  await user.keyboard('baldo{Enter}')

  await openTab('Mevcut Eşleştirmeler')
  const row = within(await screen.findByRole('row', { name: new RegExp(`^${firstName}`) }))
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  await user.type(screen.getByLabelText('Stok Kodu'), '-A')
  // Stands for a colleague's correction made after the row was opened. Only the stock code was
  // typed, so saving must keep this product.
  first.productId = onion
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Eşleştirme güncellendi')
  expect(first).toMatchObject({ productId: onion, platformStockCode: expect.stringMatching(/-A$/) })

  // Returning to the tab fetches the page again. Without that, the ticked row of the first mapping
  // would send its former product.
  await openTab('Pazaryerinden İçe Aktar')
  await waitFor(() => expect(save()).toHaveProperty('disabled', false))
  await user.click(save())
  await screen.findByText(/^Kaydedildi: /)
  expect([first.productId, second.productId]).toEqual([onion, rice])
})

test('the rows aren’t saved without a product that is still being searched', async () => {
  const { service, user } = await openScreen('/marketplace-integrations')
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  const card = within((await screen.findByText('Pazar Meydanı')).closest('li') ?? document.body)
  await user.click(card.getByRole('button', { name: 'Ürün Eşleştirmeleri' }))
  await user.click(screen.getByRole('tab', { name: 'Pazaryerinden İçe Aktar' }))
  // The answer with the products is held back, so the typed name has no option to match when the
  // rows are saved.
  service.next.hold('/products')
  await press('Pazaryerinden Ürünleri Çek')
  await press(/^Eşleşen ürünümüz, Beyaz Çay Süzgeci No 81/)
  await user.keyboard('kuru soğan{Enter}')
  await press('Seçilenleri Kaydet')
  await screen.findByText(/^"kuru soğan" henüz bulunmadı/)
})
