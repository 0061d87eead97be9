import { QueryClientProvider } from '@tanstack/react-query'
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter, useLocation } from 'react-router'
import { expect, test } from 'vitest'
import { moduleSettingsQuery } from '@/services/api/modules'
import { createQueryClient } from '@/services/queryCache'
import UserGuidePage from './UserGuidePage'

const Address = () => <output aria-label="adres">{useLocation().pathname}</output>

function openGuide() {
  const client = createQueryClient()
  client.setQueryData(moduleSettingsQuery().queryKey, [
    { id: '1', moduleKey: 'resto_orders', moduleName: 'Masa Sipariş', isEnabled: true },
  ])
  render(
    <QueryClientProvider client={client}>
      <MemoryRouter>
        <UserGuidePage />
        <Address />
      </MemoryRouter>
    </QueryClientProvider>,
  )
  return userEvent.setup()
}

const button = (name: string | RegExp) => screen.getByRole('button', { name })
const isOpen = (name: string | RegExp) => button(name).getAttribute('aria-expanded') === 'true'
const searchField = () => screen.getByLabelText('Kılavuzda ara')

test('a search opens the sections it finds; afterwards they are as the clicks left them', async () => {
  const user = openGuide()
  await user.type(searchField(), '  garson ÇAĞIR')
  expect(screen.getByText(/konu bulundu$/).textContent).toBe('"  garson ÇAĞIR" için 1 konu bulundu')
  expect(isOpen(/^Restoran, Kafe.*\(1\)/)).toBe(true)
  expect(isOpen(/^Masadan QR/)).toBe(false)
  await user.click(button('Tümünü aç'))
  expect(isOpen(/^Masadan QR/)).toBe(true)
  await user.click(button(/^Restoran/))
  expect(isOpen(/^Restoran/)).toBe(true)
  await user.click(button('Aramayı temizle'))
  expect(isOpen(/^Restoran.*\(12\)/)).toBe(false)
  expect(isOpen(/^Otel/)).toBe(false)
})

test('closed modules are marked, can be left out, and lead to the settings', async () => {
  const user = openGuide()
  await user.click(button(/^Otel/))
  await user.click(button(/^Otel modülüne başlamak.*Modül kapalı/))
  await user.click(button('Sistem Ayarları > Aktif Modüller'))
  expect(screen.getByLabelText('adres').textContent).toBe('/settings')
  await user.click(screen.getByLabelText('Sadece bende açık olan modüller'))
  expect(screen.queryByRole('button', { name: /^Otel/ })).toBeNull()
  expect(button(/^Başlangıç.*\(4\)/)).toBeDefined()
  await user.type(searchField(), 'folyo')
  expect(screen.getByText(/Aramanızla eşleşen konu bulunamadı/)).toBeDefined()
})
