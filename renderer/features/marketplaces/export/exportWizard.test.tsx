import { act, renderHook, screen, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { openScreen } from '@/testScreen'
import { connections } from '../../../../stand-ins/service/features/marketplaces/connections'
import { attributeValues } from '../../../../stand-ins/service/features/marketplaces/export'
import { useStepEdits } from './useStepEdits'

test('a step asks before unsaved changes are left, and never about changes that were just saved', async () => {
  vi.stubGlobal('confirm', () => true)
  const { service, user } = await openScreen('/marketplace-integrations')
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  // Declines to leave, so the entry under way has to remain.
  const stay = async () =>
    within(await screen.findByRole('alertdialog'))
      .getByText('Kal')
      .click()
  const card = within((await screen.findByText('Pazar Meydanı')).closest('li') ?? document.body)
  await user.click(card.getByRole('button', { name: 'Pazaryerine Aktar' }))
  await press('Kategorileri eşle')
  await press('AI Öner')
  await press('Kaydet (6)')
  await screen.findByText('Kategori eşleştirme kaydedildi (6 yeni, 0 güncel).')
  await press('İleri')

  const category = await screen.findByLabelText<HTMLSelectElement>(/^Kategori/)
  await user.selectOptions(await screen.findByLabelText('Menşei'), 'Türkiye')
  // The entry for 'Menşei' is unsaved, so the change of category must bring up the question, and
  // staying keeps 'food' selected.
  await user.selectOptions(category, 'Temizlik')
  await stay()
  expect(category.value).toBe('food')
  // A colleague has filled in another attribute meanwhile.
  const { restaurant } = service.demo
  const connectionId = connections(restaurant).getBy({ displayName: 'Pazar Meydanı' }).id
  const colleagues = { connectionId, ourCategoryId: 'food', attributeId: 4, attributeValueIds: [40] }
  const added = attributeValues(restaurant).add(colleagues)
  await press('Kaydet')
  await screen.findByText(/^Özellikler kaydedildi/)
  expect(added).toMatchObject(colleagues)
  await user.selectOptions(category, 'Temizlik')
  expect(category.value).toBe('cleaning')

  await press('Kargo')
  const days = await screen.findByLabelText('Teslim Süresi (gün)')
  // The field starts with '3', so typing '0' makes it '30', an unsaved change that must survive
  // the declined move.
  await user.type(days, '0')
  await press('Gönder')
  await stay()
  expect(days).toHaveProperty('value', '30')
  await press('İleri')
  // One "Gönder" button belongs to the step bar, the other one sends the products.
  expect(screen.getAllByRole('button', { name: 'Gönder' })).toHaveLength(2)
})

test('a choice that was saved is not sent again after a colleague has corrected it; one put back during the save is', () => {
  const { result, rerender } = renderHook(
    (stored: readonly string[]) => useStepEdits<string>(stored, edit => stored.includes(edit)),
    { initialProps: ['tea'] },
  )
  // The first rerender stores the edit, which settles it. When the store then says 'juice',
  // 'coffee' must not count as pending again.
  act(() => result.current.setEdits(['coffee']))
  rerender(['coffee'])
  rerender(['juice'])
  expect(result.current.pending).toEqual([])
  // Here the edit equals the stored value when it is made. Only then does the store change to
  // 'coffee', as when an earlier save lands late, so 'juice' has to be sent.
  act(() => result.current.setEdits(['juice']))
  rerender(['coffee'])
  expect(result.current.pending).toEqual(['juice'])
})
