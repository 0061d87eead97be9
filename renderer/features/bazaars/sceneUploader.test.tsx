import { screen, waitFor, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { OWN_SCENE } from '@/services/api/bazaars'
import { openScreen } from '@/testScreen'
import { bazaars } from '../../../stand-ins/service/features/bazaars/bazaars'
import { createService } from '../../../stand-ins/service/service'

vi.mock('@azure/storage-blob', () => ({
  BlockBlobClient: class {
    uploadData = async () => {}
  },
}))

test('a save doesn’t remove a bazaar’s first scene while the server is still converting it', async () => {
  const service = createService({ log: () => {} })
  const bazaar = bazaars(service).add({ name: 'Çıkrıkçılar Yokuşu', slug: 'cikrikcilar', city: 'Ankara' })
  const { user } = await openScreen('/admin/bazaars', { service, person: 'admin' })
  const row = within(await screen.findByRole('row', { name: new RegExp(bazaar.name) }))
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  const field = await screen.findByLabelText('Splat Dosyası', { selector: 'input' })
  service.next.answer(200, {}, `/admin/bazaars/${bazaar.id}/splat-finalize`)
  await user.upload(field, new File(['x'.repeat(1024)], 'yokus.ply'))
  await screen.findByText('Splat yüklendi: yokus.ply')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(bazaar).toMatchObject({ realSceneType: OWN_SCENE, realSceneUrl: expect.stringMatching(/yokus\.ply$/) })
})
