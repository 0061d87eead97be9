import { useQuery } from '@tanstack/react-query'
import { Ban, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { formatStock } from '@/features/products/stockTexts'
import { type ProductionPlan, productionPlanQuery, productionPlansApi } from '@/services/api/production'
import { ProductionPlanStatus } from '@/services/enums/production'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { CloseButton, DialogActions, DialogClose, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { planErrorText } from '../errorText'
import { PlanStatusBadge } from '../statusBadges'
import { AddItemForm } from './AddItemForm'
import { canActivate, canConvert, isDraft, isPending, planPeriod } from './planRules'

interface PlanDetailProps {
  planId: string
  onClose: () => void
}

export function PlanDetail({ planId, onClose }: PlanDetailProps) {
  const plan = useQuery(productionPlanQuery(planId))
  const [hasBegunItem, setItemBegun] = useState(false)
  return (
    <Modal
      title={plan.data?.name ?? 'Plan Detayı'}
      subtitle={plan.data && planPeriod(plan.data)}
      size="4xl"
      onClose={onClose}
    >
      <QueryView query={plan} loading={<LoadingState message="Yükleniyor..." />} errorText="Plan yüklenemedi">
        {data => (
          <>
            <PlanStatusBadge value={data.status} />
            <Items plan={data} onBegun={setItemBegun} />
            <Actions plan={data} hasBegunItem={hasBegunItem} onClose={onClose} />
          </>
        )}
      </QueryView>
      {!plan.data && <DialogClose onClose={onClose} />}
    </Modal>
  )
}

type Item = NonNullable<ProductionPlan['items']>[number]

const COLUMNS: Column<Item>[] = [
  { header: 'Ürün', cell: ({ productName }) => productName || '-' },
  { header: 'Reçete', from: 'md', cell: ({ bomName }) => bomName || '-' },
  { header: 'Miktar', cell: ({ plannedQuantity, unit }) => formatStock(plannedQuantity, unit) },
  { header: 'Makine', from: 'md', cell: ({ machineName }) => machineName || '-' },
  { header: 'Öncelik', cell: ({ priority }) => priority },
]

function Items({ plan, onBegun }: { plan: ProductionPlan; onBegun: (hasBegun: boolean) => void }) {
  const { id, status, items = [] } = plan
  const [isAdding, setAdding] = useState(false)
  const remove = useWrite({
    send: (itemId: string) => productionPlansApi.removeItem(itemId),
    changes: ['production'],
    done: 'Kalem silindi',
    failed: 'Kalem silinemedi',
    errorText: planErrorText,
  })
  const removal: Column<Item> = {
    header: '',
    isActions: true,
    cell: item => (
      <IconButton icon={Trash2} label="Kalemi Sil" disabled={remove.isPending} onClick={() => remove.run(item.id)} />
    ),
  }
  return (
    <section className="mt-4 space-y-4">
      <div className="flex items-center">
        <h3 className="mr-auto font-semibold">Plan Kalemleri ({items.length})</h3>
        {isDraft(status) && (
          <Button look="secondary" size="sm" icon={Plus} aria-expanded={isAdding} onClick={() => setAdding(!isAdding)}>
            Kalem Ekle
          </Button>
        )}
      </div>
      {isDraft(status) && (
        <AddItemForm planId={id} isOpen={isAdding} onBegun={onBegun} onClose={() => setAdding(false)} />
      )}
      {items.length === 0 ? (
        <p className="py-6 text-center text-muted">Henüz kalem eklenmemiş. İş emrine dönüştürmek için kalem ekleyin.</p>
      ) : (
        <DataTable label="Plan kalemleri" rows={items} columns={isDraft(status) ? [...COLUMNS, removal] : COLUMNS} />
      )}
    </section>
  )
}

interface ActionsProps {
  plan: ProductionPlan
  hasBegunItem: boolean
  onClose: () => void
}

function Actions({ plan: { id, name, status, items = [] }, hasBegunItem, onClose }: ActionsProps) {
  const [isCancelling, setCancelling] = useState(false)
  const options = {
    seen: factsIn(productionPlanQuery(id), now => [now.status, now.items]),
    changes: ['production'],
    errorText: planErrorText,
  } as const
  const moved = { ...options, done: 'Plan durumu güncellendi', failed: 'Durum güncellenemedi' }
  const activate = useWrite({
    ...moved,
    send: () => productionPlansApi.updateStatus(id, ProductionPlanStatus.Active),
  })
  const convert = useWrite({
    ...options,
    send: (planId: string, { idempotencyKey }) => productionPlansApi.convertToOrders(planId, idempotencyKey),
    done: ({ orderCount = 0 }) => `${orderCount} iş emri başarıyla oluşturuldu`,
    failed: 'İş emrine dönüştürülemedi',
    onClose,
  })
  return (
    <DialogActions>
      <CloseButton onClose={onClose} />
      {isPending(status) && (
        <Button look="secondary" onClick={() => setCancelling(true)}>
          İptal Et
        </Button>
      )}
      <span className="mr-auto" />
      {canActivate(status, items.length) && (
        <Button
          busy={activate.isPending && 'Güncelleniyor...'}
          onClick={() => (hasBegunItem ? toast.error('Kalem henüz plana eklenmedi.') : activate.run(undefined))}
        >
          Aktifleştir
        </Button>
      )}
      {canConvert(status, items.length) && (
        <Button busy={convert.isPending && 'Oluşturuluyor...'} onClick={() => convert.run(id)}>
          İş Emrine Dönüştür ({items.length})
        </Button>
      )}
      {isCancelling && (
        <ConfirmWrite
          {...moved}
          title="Planı İptal Et"
          message={`"${name}" ${items.length} kalemiyle iptal edilsin mi? Geri alınamaz.`}
          confirmText="İptal Et"
          icon={Ban}
          send={() => productionPlansApi.updateStatus(id, ProductionPlanStatus.Cancelled)}
          onClose={() => setCancelling(false)}
        />
      )}
    </DialogActions>
  )
}
