/*
 * Opens the setup screens of a business as an administrator, against an in-memory service. The
 * tests cover where the setup begins and what happens to a save that is under way when it is
 * closed.
 */
import { screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen, recordRequests } from '@/testScreen'
import { createService } from '../../../stand-ins/service/service'

// No rest, a path below the menu and an unknown path must all lead to the same first step.
test.each(['', '/menu/old', '/unknown'])('a setup opened at "%s" begins with the menu', async rest => {
  const service = createService({ log: () => {} })
  const { id, name } = service.demo.restaurant
  await openScreen(`/tenants/${id}/setup${rest}`, { service, person: 'admin' })
  await screen.findByRole('heading', { name: 'Menü Yönetimi' })
  await screen.findByRole('heading', { name })
})

test('a save that was still to come when the setup was closed reaches no business', async () => {
  const service = createService({ log: () => {} })
  const requests = recordRequests(service, ({ method, url }) => `${method} ${new URL(url).pathname}`)
  const { user } = await openScreen(`/tenants/${service.demo.restaurant.id}/setup/qr-menu`, {
    service,
    person: 'admin',
  })
  // Holds back the answer to the upload, so that the setup is closed between the upload and the
  // save that would follow it.
  const release = service.next.hold('/files/upload')
  const picture = new File(['x'], 'kapak.png', { type: 'image/png' })
  await user.upload(await screen.findByLabelText('Menü Kapak Görseli: Resim Ekle'), picture)
  await waitFor(() => expect(requests).toContain('POST /api/files/upload'))
  await user.click(screen.getByRole('button', { name: 'İşletme detayına dön' }))
  release()
  // The message marks the end of the interrupted save. Checking for the PUT before it appears
  // would prove nothing.
  await screen.findByText('Menü görselleri kaydedilemedi')
  expect(requests).not.toContain('PUT /api/settings/menu-images')
})
