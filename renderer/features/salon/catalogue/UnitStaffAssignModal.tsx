/*
 * Dialog that assigns staff to one unit and takes them off again, each press being a request of
 * its own. The assigned list comes from the unit prop and the list of candidates from the staff
 * query minus those already assigned. Neither write changes local state: a person moves between
 * the lists when the parent passes a refreshed unit, so the parent must keep that prop current.
 */
import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { allStaffQuery } from '@/services/api/staff'
import { type BookableUnit, chairsApi } from '@/services/api/units'
import { staffName } from '@/services/staffName'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { Initials } from '@/ui/Initials'
import { DialogClose, Modal } from '@/ui/Modal'
import { useWrite } from '@/ui/useWrite'

export function UnitStaffAssignModal({ unit, onClose }: { unit: BookableUnit; onClose: () => void }) {
  // The empty default lets the filter below run before the staff arrive. It also makes "not loaded
  // yet" look like "nobody", which is why the message about no available staff waits for
  // isSuccess.
  const { data: staff = [], isSuccess, isError, refetch } = useQuery(allStaffQuery())
  // No onClose is passed here or to unassign, so the dialog stays open and several people can be
  // handled in one visit.
  const assign = useWrite({
    send: (staffId: string) => chairsApi.assignStaff(unit.id, staffId),
    changes: ['settings', 'calendar'],
    done: 'Personel atandı',
    failed: 'Atama yapılırken hata oluştu',
  })
  const unassign = useWrite({
    send: (staffId: string) => chairsApi.unassignStaff(unit.id, staffId),
    changes: ['settings', 'calendar'],
    done: 'Personel ataması kaldırıldı',
    failed: 'Atama kaldırılırken hata oluştu',
  })
  const assigned = unit.assignedStaff ?? []
  // With A and B active, C inactive and B already assigned, only A is offered. An assigned person
  // who is inactive still appears in the upper list, which doesn't depend on the staff query, and
  // can be removed there.
  const free = staff.filter(({ id, isActive }) => isActive && !assigned.some(({ staffId }) => staffId === id))
  return (
    <Modal title={`Personel Ata - ${unit.name}`} isLocked={assign.isPending || unassign.isPending} onClose={onClose}>
      {assigned.length > 0 && (
        <Section title="Atanmış Personel">
          {assigned.map(({ staffId, staffName: name, title }) => (
            <li key={staffId} className="flex items-center justify-between gap-3 px-3 py-2">
              <Person name={name} title={title} />
              <Button
                look="secondary"
                size="sm"
                aria-label={`${name}: kaldır`}
                disabled={unassign.isPending}
                onClick={() => unassign.run(staffId)}
              >
                Kaldır
              </Button>
            </li>
          ))}
        </Section>
      )}
      <Section title="Personel Ata">
        {free.map(member => (
          <li key={member.id}>
            <button
              type="button"
              className="w-full px-3 py-2 text-left hover:bg-sunken disabled:opacity-60"
              disabled={assign.isPending}
              onClick={() => assign.run(member.id)}
            >
              <Person name={staffName(member, member.email || '')} title={member.title} />
            </button>
          </li>
        ))}
        {isSuccess && free.length === 0 && <li className="px-3 py-2 text-muted">Atanabilecek personel bulunmuyor</li>}
      </Section>
      {isError && <ErrorState variant="inline" message="Personel listesi yüklenemedi" onRetry={() => refetch()} />}
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mb-4">
    <h3 className="mb-1 font-medium text-sm">{title}</h3>
    <ul className="max-h-64 divide-y divide-line overflow-y-auto rounded-md border border-line">{children}</ul>
  </section>
)

/**
 * Splitting at whitespace turns "A  B" into two names for the initials, however wide the gap. An
 * empty name still renders, with a placeholder text in its place.
 */
const Person = ({ name, title }: { name: string; title?: string | null }) => (
  <span className="flex items-center gap-3">
    <Initials names={name.split(/\s+/)} />
    <span>
      <span className="block font-medium">{name || 'Bilinmeyen'}</span>
      {title && <span className="block text-muted text-sm">{title}</span>}
    </span>
  </span>
)
