import { KeyRound, Pencil, Trash2, UserCheck, UserX } from 'lucide-react'
import { useState } from 'react'
import { type CallCenterAgent, callCenterAdminApi } from '@/services/api/callCenter'
import { findRecord } from '@/services/lists'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { ResponsiveActionBar } from '@/ui/ResponsiveActionBar'
import { callCenterErrorText } from '../messages'
import { BUSINESSES, useCallCenterWrite } from '../useCallCenterWrite'
import { AgentDialog } from './AgentDialog'
import { AgentPasswordDialog } from './AgentPasswordDialog'
import { agentFormOf, agentPayload } from './agentForm'

/** Fetches the agent first: the update sends all fields, and the row may be older than a colleague's change. */
async function setActive({ userId }: CallCenterAgent, isActive: boolean) {
  const agent = await findRecord(callCenterAdminApi.getAgents(), agent => agent.userId === userId)
  await callCenterAdminApi.updateAgent(userId, { ...agentPayload(agentFormOf(agent)), isActive })
}

export function AgentActions({ agent }: { agent: CallCenterAgent }) {
  const [dialog, setDialog] = useState<'edit' | 'password' | 'deactivate' | 'delete'>()
  const onClose = () => setDialog(undefined)
  const change = useCallCenterWrite({
    send: (isActive: boolean) => setActive(agent, isActive),
    done: (_, isActive) => (isActive ? 'Temsilci aktifleştirildi' : 'Temsilci pasifleştirildi (oturumu hemen kapanır)'),
    failed: 'Durum değiştirilemedi.',
    onClose,
  })
  return (
    <>
      <ResponsiveActionBar
        moreIconOnly
        className="flex-nowrap! cw-2xl:flex-wrap!"
        moreLabel="Diğer işlemler"
        actions={[
          { key: 'edit', label: 'Düzenle', icon: Pencil, onClick: () => setDialog('edit') },
          {
            key: 'toggle-active',
            label: agent.isActive ? 'Pasifleştir' : 'Aktifleştir',
            icon: agent.isActive ? UserX : UserCheck,
            inlineFrom: '2xl',
            disabled: change.isPending,
            onClick: () => (agent.isActive ? setDialog('deactivate') : change.run(true)),
          },
          {
            key: 'reset-password',
            label: 'Şifre sıfırla',
            icon: KeyRound,
            inlineFrom: '2xl',
            onClick: () => setDialog('password'),
          },
          {
            key: 'delete',
            label: 'Sil',
            icon: Trash2,
            danger: true,
            inlineFrom: '2xl',
            onClick: () => setDialog('delete'),
          },
        ]}
      />
      {dialog === 'edit' && <AgentDialog agent={agent} onClose={onClose} />}
      {dialog === 'password' && <AgentPasswordDialog agent={agent} onClose={onClose} />}
      {dialog === 'deactivate' && (
        <ConfirmDialog
          title="Temsilciyi pasifleştir"
          message={`${agent.fullName} pasifleştirilsin mi? Oturumu hemen kapanır.`}
          confirmText="Pasifleştir"
          icon={UserX}
          lockWhileLoading
          isLoading={change.isPending}
          onConfirm={() => change.run(false)}
          onClose={onClose}
        />
      )}
      {dialog === 'delete' && (
        <ConfirmWrite
          title="Temsilciyi sil"
          message={`${agent.fullName} silinecek. Dahili numarası boşaltılır, atanmış bekleyen tekrar aramaları sahipsiz kalır; geçmiş aramalar ve notlar korunur.`}
          confirmText="Sil"
          send={() => callCenterAdminApi.deleteAgent(agent.userId)}
          changes={BUSINESSES}
          done="Temsilci silindi"
          failed="Temsilci silinemedi."
          errorText={callCenterErrorText}
          onClose={onClose}
        />
      )}
    </>
  )
}
