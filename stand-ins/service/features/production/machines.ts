/*
 * Holds the machines and the rules for changing them: a code may occur only once in a tenant, and
 * a machine that is still needed can't be removed. checkCode works on any table whose records have
 * a code.
 */
import { MachineStatus } from '@/services/enums/production'
import { feature } from '../../feature'
import { conflict } from '../../refusal'
import { resource } from '../../resources'
import type { Stored, Table } from '../../tables'
import { table } from '../../tables'
import { isNeeded } from './plans'

export const machines = table({
  code: '',
  name: '',
  description: '',
  location: '',
  status: MachineStatus.Active,
  hourlyRate: 0,
  capacity: 0,
  capacityUnit: 'Adet/Saat',
  lastMaintenanceDate: null as string | null,
  nextMaintenanceDate: null as string | null,
  notes: '',
})

/** Refuses a code that another record has. */
export function checkCode<T extends { code: string }>({ all }: Table<T>, { id, code }: Stored<T>) {
  // The record's own id is excepted, or saving a machine without changing its code would be
  // refused.
  if (all.some(other => other.code === code && other.id !== id)) throw conflict(`"${code}" kodu zaten kullanılıyor.`)
}

feature({
  module: 'production',
  routes: resource('/production/machines', machines, {
    search: ['name', 'code'],
    check: (machine, { tenant }) => checkCode(machines(tenant), machine),
    beforeRemove(machine, { tenant }) {
      // Removing the machine would leave an open work order or plan pointing to a record that is
      // gone.
      if (isNeeded(tenant, ({ machineId }) => machineId === machine.id))
        throw conflict('Bu makine açık bir iş emrinde veya planda kullanılıyor.')
    },
  }),
})
