/*
 * Keeps a restaurant's fiscal registers in a table and offers them under /fiscal-register. The
 * sample row sets the fields and their starting values, the resource builds the routes on the same
 * table, and the seed gives the demo restaurant its first registers.
 */
import { CONNECTION_KINDS, INTEGRATION_MODE } from '@bridge/fiscal'
import { feature } from '../../feature'
import { invalid } from '../../refusal'
import { resource } from '../../resources'
import { table } from '../../tables'

/**
 * connectionType holds a position in CONNECTION_KINDS, so reordering that list would change what
 * the stored number means.
 */
export const fiscalRegisters = table({
  name: '',
  brand: '',
  model: '',
  connectionType: CONNECTION_KINDS.indexOf('network'),
  integrationMode: INTEGRATION_MODE.manual,
  ipAddress: '',
  port: 0,
  serialPort: '',
  baudRate: 9600,
  deviceSerial: '',
  isEnabled: true,
  isDefault: false,
  isActive: true,
})

feature({
  module: 'fiscal_register',
  routes: resource('/fiscal-register', fiscalRegisters, {
    shape: 'array',
    // Trimming makes a name or brand of nothing but spaces count as missing.
    check({ name, brand }) {
      if (!name.trim() || !brand.trim()) throw invalid('Yazar kasa adı ve markası zorunludur.')
    },
  }),
  seed({ restaurant }) {
    const registers = fiscalRegisters(restaurant)
    registers.add({
      name: 'Ana Kasa',
      brand: 'ingenico',
      model: 'iWL250',
      deviceSerial: 'FB0000123456',
      ipAddress: '192.168.1.90',
      port: 4000,
      isDefault: true,
    })
    // The simulated register that `npm start` and `npx tsx stand-ins/fiscal/start.ts` run.
    registers.add({
      name: 'Deneme Kasası',
      brand: 'simulator',
      integrationMode: INTEGRATION_MODE.integrated,
      ipAddress: '127.0.0.1',
      port: 4000,
    })
    registers.add({
      name: 'Eski Kasa',
      brand: 'Beko (Token)',
      connectionType: CONNECTION_KINDS.indexOf('serial'),
      serialPort: 'COM3',
      isEnabled: false,
    })
  },
})
