/*
 * Offers the actions for one agent and renders the dialog that belongs to a chosen step. The
 * action bar opens no dialog itself: it reports the step through `onOpen`, and `AgentStepDialog`
 * turns an agent and a step into the matching dialog. Activating is the exception and is written
 * straight from the bar. Activating and deactivating share `setActive`, which reads the agent anew
 * before it writes.
 */
import { KeyRound, Pencil, Trash2, UserCheck, UserX } from 'lucide-react'
import { type CallCenterAgent, callCenterAdminApi } from '@/services/api/callCenter'
import { findRecord } from '@/services/lists'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { ResponsiveActionBar } from '@/ui/ResponsiveActionBar'
import { callCenterErrorText } from '../messages'
import { BUSINESSES, useCallCenterWrite } from '../useCallCenterWrite'
import { AgentDialog } from './AgentDialog'
import { AgentPasswordDialog } from './AgentPasswordDialog'
import { agentFormOf, agentPayload } from './agentForm'

/** Fetches the agent first: the update sends all fields, and the row may be older than a colleague's change. */
async function setActive({ userId }: CallCenterAgent, isActive: boolean) {
  // Looks the agent up by `userId` in a fresh list, so that the other fields go back as they are
  // now and not as the row shows them.
  const agent = await findRecord(callCenterAdminApi.getAgents(), agent => agent.userId === userId)
  // The record passes through the form's conversion and back, which gives the same payload as the
  // editor would. `isActive` comes after the spread because it must override the fetched value.
  await callCenterAdminApi.updateAgent(userId, { ...agentPayload(agentFormOf(agent)), isActive })
}

const CHANGE_FAILED = 'Durum değiştirilemedi.'

type AgentStep = 'edit' | 'password' | 'deactivate' | 'delete'

interface AgentActionsProps {
  agent: CallCenterAgent
  onOpen: (step: AgentStep) => void
}

export function AgentActions({ agent, onOpen }: AgentActionsProps) {
  // The input type is `void`, so `run()` needs no argument; the agent is the one of this row.
  const activate = useCallCenterWrite<void, unknown>({
    send: () => setActive(agent, true),
    done: 'Temsilci aktifleştirildi',
    failed: CHANGE_FAILED,
  })
  return (
    <ResponsiveActionBar
      moreIconOnly
      className="flex-nowrap! cw-2xl:flex-wrap!"
      moreLabel="Diğer işlemler"
      actions={[
        { key: 'edit', label: 'Düzenle', icon: Pencil, onClick: () => onOpen('edit') },
        {
          key: 'toggle-active',
          label: agent.isActive ? 'Pasifleştir' : 'Aktifleştir',
          icon: agent.isActive ? UserX : UserCheck,
          inlineFrom: '2xl',
          disabled: activate.isPending,
          // Deactivating opens a confirmation, whose text warns that the session ends. Activating
          // runs at once, and the action is disabled meanwhile, so a second click can't send it
          // twice.
          onClick: () => (agent.isActive ? onOpen('deactivate') : activate.run()),
        },
        {
          key: 'reset-password',
          label: 'Şifre sıfırla',
          icon: KeyRound,
          inlineFrom: '2xl',
          onClick: () => onOpen('password'),
        },
        {
          key: 'delete',
          label: 'Sil',
          icon: Trash2,
          danger: true,
          inlineFrom: '2xl',
          onClick: () => onOpen('delete'),
        },
      ]}
    />
  )
}

export interface OpenAgent {
  agent: CallCenterAgent
  step: AgentStep
}

/** Outside the agent's row: a colleague may deactivate the agent, who then leaves the list. */
export function AgentStepDialog({ agent, step, onClose }: OpenAgent & { onClose: () => void }) {
  if (step === 'edit') return <AgentDialog agent={agent} onClose={onClose} />
  if (step === 'password') return <AgentPasswordDialog agent={agent} onClose={onClose} />
  // What the two confirmations below have in common. The edit and password dialogs have their own
  // writes and don't need it.
  const write = { changes: BUSINESSES, errorText: callCenterErrorText, onClose }
  if (step === 'deactivate')
    return (
      <ConfirmWrite
        title="Temsilciyi pasifleştir"
        message={`${agent.fullName} pasifleştirilsin mi? Oturumu hemen kapanır.`}
        confirmText="Pasifleştir"
        icon={UserX}
        send={() => setActive(agent, false)}
        done="Temsilci pasifleştirildi (oturumu hemen kapanır)"
        failed={CHANGE_FAILED}
        {...write}
      />
    )
  // Reached by elimination, for `delete`. A new member of `AgentStep` needs its own branch above,
  // or it would end up in this confirmation.
  return (
    <ConfirmWrite
      title="Temsilciyi sil"
      message={`${agent.fullName} silinecek. Dahili numarası boşaltılır, atanmış bekleyen tekrar aramaları sahipsiz kalır; geçmiş aramalar ve notlar korunur.`}
      confirmText="Sil"
      send={() => callCenterAdminApi.deleteAgent(agent.userId)}
      done="Temsilci silindi"
      failed="Temsilci silinemedi."
      {...write}
    />
  )
}
