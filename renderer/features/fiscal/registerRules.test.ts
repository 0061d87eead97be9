import { expect, test } from 'vitest'
import type { FiscalRegister } from '@/services/api/fiscalRegisters'
import { addressOf, FISCAL_DEVICE_CATALOG, toRegisterForm, toRegisterInput } from './registerRules'

const register = (fields: Partial<FiscalRegister>): FiscalRegister => ({
  id: 'r1',
  name: 'Kasa',
  brand: 'HUGIN',
  connectionType: 0,
  integrationMode: 0,
  isEnabled: true,
  isDefault: false,
  ...fields,
})

test.each([
  [{ ipAddress: '192.168.1.90', port: 4000 }, '192.168.1.90:4000'],
  [{}, '-'],
  [{ connectionType: 1 }, 'USB'],
  [{ connectionType: 2, serialPort: 'COM3', baudRate: 9600 }, 'COM3 (9600)'],
  [{ connectionType: 7, ipAddress: '192.168.1.90' }, '-'],
])('%j stands at %s', (fields, address) => expect(addressOf(register(fields))).toBe(address))

test('an edit keeps what the form has no list entry for, and finds a brand however it was stored', () => {
  const edit = (brand: string) => toRegisterInput(toRegisterForm(register({ brand }), FISCAL_DEVICE_CATALOG))
  expect(['HUGIN', 'Sanal Yazar Kasa (Test)', 'Başka'].map(brand => edit(brand).brand)).toEqual([
    'hugin',
    'simulator',
    'Başka',
  ])
})
