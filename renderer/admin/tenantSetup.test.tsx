import { screen } from '@testing-library/react'
import { test } from 'vitest'
import { createService } from '../../stand-ins/service/service'
import { openScreen } from '../testScreen'

test.each(['', '/menu/old', '/unknown'])('a setup opened at "%s" begins with the menu', async rest => {
  const service = createService({ log: () => {} })
  const { id, name } = service.demo.restaurant
  await openScreen(`/tenants/${id}/setup${rest}`, { service, person: 'admin' })
  await screen.findByRole('heading', { name: 'Menü Yönetimi' })
  await screen.findByRole('heading', { name })
})
