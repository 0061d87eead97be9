import { useState } from 'react'
import { type Reseller, resellersApi } from '@/services/api/resellers'
import { ResellerStatus } from '@/services/enums/users'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { Panel } from '@/ui/Panel'
import { isResellerActive } from '../resellerStatus'

const STEPS = {
  [ResellerStatus.Active]: {
    action: 'Aktif Et',
    title: 'Bayiyi Aktif Et',
    question: 'bayisini aktif etmek istediğinize emin misiniz?',
    type: 'info',
  },
  [ResellerStatus.Suspended]: {
    action: 'Askıya Al',
    title: 'Bayiyi Askıya Al',
    question: 'bayisini askıya almak istediğinize emin misiniz? Bayi admin kullanıcıları panele giriş yapamaz.',
    type: 'danger',
  },
} as const

export function StatusCard({ reseller }: { reseller: Reseller }) {
  const [wanted, setWanted] = useState<ResellerStatus | null>(null)
  const next = isResellerActive(reseller) ? ResellerStatus.Suspended : ResellerStatus.Active
  const step = wanted && STEPS[wanted]
  return (
    <Panel title="Durum Yönetimi">
      <Button look={next === ResellerStatus.Suspended ? 'danger' : 'primary'} onClick={() => setWanted(next)}>
        {STEPS[next].action}
      </Button>
      {step && (
        <ConfirmWrite
          title={step.title}
          message={`"${reseller.name}" ${step.question}`}
          confirmText={step.action}
          type={step.type}
          send={() => resellersApi.updateStatus(reseller.id, wanted)}
          changes={['businesses']}
          done="Bayi durumu güncellendi"
          failed="Durum güncellenirken hata oluştu"
          closesOnFailure
          onClose={() => setWanted(null)}
        />
      )}
    </Panel>
  )
}
