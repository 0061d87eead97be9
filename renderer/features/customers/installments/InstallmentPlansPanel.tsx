import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { customerInstallmentsApi, type InstallmentPlan, installmentPlansQuery } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditedRecord } from '@/ui/EditedRecord'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { partOf } from '@/ui/useFreshRecord'
import { InstallmentPaymentModal } from './InstallmentPaymentModal'
import { InstallmentPlanRow } from './InstallmentPlanRow'
import { NO_DEBT_NOTE } from './plan'

interface InstallmentPlansPanelProps {
  customer: Customer
  hasOpenDebt: boolean
  onCreatePlan: () => void
}

export function InstallmentPlansPanel({ customer, hasOpenDebt, onCreatePlan }: InstallmentPlansPanelProps) {
  const plans = useQuery(installmentPlansQuery(customer.id))
  const [cancelled, setCancelled] = useState<InstallmentPlan | null>(null)
  const [paid, setPaid] = useState<{ planId: string; itemId: string } | null>(null)
  const count = plans.data?.length ?? 0
  const createButton = (size: 'sm' | 'md') => (
    <Button
      size={size}
      icon={Plus}
      look={size === 'sm' ? 'secondary' : 'primary'}
      disabled={!hasOpenDebt}
      title={hasOpenDebt ? undefined : NO_DEBT_NOTE}
      onClick={onCreatePlan}
    >
      Taksit Planı Oluştur
    </Button>
  )
  return (
    <section className="mt-6 rounded-lg border border-line bg-surface p-4">
      <header className="mb-3 flex flex-wrap items-center gap-3">
        <h3 className="mr-auto font-semibold text-lg">Taksit Planları{count > 0 && ` (${count})`}</h3>
        {!hasOpenDebt && <span className="hidden text-faint text-sm cw-md:inline">{NO_DEBT_NOTE}</span>}
        {createButton('sm')}
      </header>
      <QueryView
        query={plans}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Taksit planları yüklenemedi"
        empty={
          <div className="space-y-3 py-6 text-center">
            <p className="font-medium">Henüz taksit planı bulunmuyor</p>
            <p className="text-muted">Açık borcu taksitlere bölmek için plan oluşturun.</p>
            {createButton('md')}
            {!hasOpenDebt && <p className="text-faint text-sm">{NO_DEBT_NOTE}</p>}
          </div>
        }
      >
        {rows =>
          rows.map(plan => (
            <InstallmentPlanRow
              key={plan.id}
              plan={plan}
              onCancel={() => setCancelled(plan)}
              onPay={item => setPaid({ planId: plan.id, itemId: item.id })}
            />
          ))
        }
      </QueryView>
      {cancelled && (
        <ConfirmWrite
          title="Taksit Planı İptali"
          message="Bu taksit planını iptal etmek istediğinize emin misiniz?"
          confirmText="İptal Et"
          send={() => customerInstallmentsApi.cancel(customer.id, cancelled.id)}
          seen={factsIn(
            installmentPlansQuery(customer.id),
            all => all.find(({ id }) => id === cancelled.id)?.paidAmount,
          )}
          changes={['money']}
          done="Taksit planı iptal edildi"
          failed="Taksit planı iptal edilemedi"
          closesOnFailure
          onClose={() => setCancelled(null)}
        />
      )}
      {paid && (
        <EditedRecord
          query={partOf(installmentPlansQuery(customer.id), all =>
            all.flatMap(({ items }) => items).find(({ id }) => id === paid.itemId),
          )}
          seen={({ paidAmount }) => paidAmount}
          title="Taksit Ödemesi Al"
          errorText="Taksit yüklenemedi"
          onClose={() => setPaid(null)}
        >
          {item => (
            <InstallmentPaymentModal
              customer={customer}
              planId={paid.planId}
              item={item}
              onClose={() => setPaid(null)}
            />
          )}
        </EditedRecord>
      )}
    </section>
  )
}
