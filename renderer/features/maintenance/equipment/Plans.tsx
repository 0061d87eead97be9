/*
 * Lists the maintenance plans of one piece of equipment and opens the dialogs that add, edit or
 * deactivate one. A single state names the open dialog and the plan it is about, so two can't be
 * open at once, and closing resets it to null. The plans are part of the equipment record, which
 * is why the writes report 'equipment' as changed.
 */
import { useState } from 'react'
import { type EquipmentDetail, equipmentQuery, type MaintenancePlan, maintenanceApi } from '@/services/api/maintenance'
import { useIsOwner } from '@/services/session'
import { AddNewButton } from '@/ui/AddNewButton'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditedRecord } from '@/ui/EditedRecord'
import { maintenanceErrorText } from '../errorText'
import { planText, reminderText } from '../planText'
import { EDIT_PLAN, PlanForm } from './PlanForm'

/**
 * The plan exists only for editing and stopping. Checking what narrows the type, so open.plan can
 * be read below without a test for undefined.
 */
type Open = { what: 'create' } | { what: 'edit' | 'stop'; plan: MaintenancePlan }

/** How often the equipment is serviced. */
export function Plans({ equipment: { id, plans } }: { equipment: EquipmentDetail }) {
  // Adding, editing and stopping are offered to the owner only, and stopping only while the plan
  // is active. An inactive plan stays in the list in a fainter colour, and the checkbox in its
  // edit form can activate it again.
  const isOwner = useIsOwner()
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  // The edit form looks its plan up by id in the record from EditedRecord, since the copy held in
  // open dates from the click. If the id isn't found there, that copy is used, because without a
  // plan PlanForm would create a new one.
  return (
    <section>
      <div className="flex items-center justify-between gap-3">
        <h3 className="font-semibold">Periyodik Bakım Planları</h3>
        {isOwner && <AddNewButton label="Plan Ekle" onClick={() => setOpen({ what: 'create' })} />}
      </div>
      {plans.length === 0 && <p className="py-2 text-faint">Bakım planı tanımlı değil</p>}
      <ul className="divide-y divide-line">
        {plans.map(plan => (
          <li key={plan.id} className={`flex flex-wrap items-center gap-2 py-2 ${plan.isActive ? '' : 'text-faint'}`}>
            <div className="mr-auto">
              {planText(plan)}
              <p className="text-faint text-sm">{reminderText(plan)}</p>
            </div>
            {isOwner && (
              <Button look="quiet" size="sm" onClick={() => setOpen({ what: 'edit', plan })}>
                Düzenle
              </Button>
            )}
            {isOwner && plan.isActive && (
              <Button look="quiet" size="sm" onClick={() => setOpen({ what: 'stop', plan })}>
                Pasife Al
              </Button>
            )}
          </li>
        ))}
      </ul>
      {open?.what === 'create' && <PlanForm equipmentId={id} onClose={close} />}
      {open?.what === 'edit' && (
        <EditedRecord query={equipmentQuery(id)} title={EDIT_PLAN} errorText="Plan yüklenemedi" onClose={close}>
          {now => (
            <PlanForm
              equipmentId={id}
              plan={now.plans.find(plan => plan.id === open.plan.id) ?? open.plan}
              onClose={close}
            />
          )}
        </EditedRecord>
      )}
      {open?.what === 'stop' && (
        <ConfirmWrite
          title="Planı Pasife Al"
          message="Bu bakım planını pasife almak istediğinize emin misiniz? Hatırlatmalar durur."
          type="warning"
          confirmText="Pasife Al"
          cancelText="İptal"
          send={() => maintenanceApi.deactivatePlan(open.plan.id)}
          changes={['equipment']}
          done="Plan pasife alındı"
          failed="Plan pasife alınamadı"
          errorText={maintenanceErrorText}
          onClose={close}
        />
      )}
    </section>
  )
}
