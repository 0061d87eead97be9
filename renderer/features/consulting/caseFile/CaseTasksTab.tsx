import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { type CaseTask, type ConsultingCase, caseTasksApi, consultingCaseQuery } from '@/services/api/consulting'
import { type CaseTaskStatus, TASK_STATUS_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { partOf } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { useWrite } from '@/ui/useWrite'
import { formatIsoDateDotted } from '@/utils/days'
import { formatLocalDay } from '@/utils/localTimes'
import { joined } from '@/utils/text'
import { PriorityBadge, TaskStatusBadge } from '../badges'
import { consultingDeletion } from '../ConfirmDeletion'
import { consultingErrorText } from '../errorText'
import { CaseTaskModal } from './CaseTaskModal'
import { updateTask } from './updateTask'

const STATUSES = toSelectOptions(TASK_STATUS_LABELS)

export function CaseTasksTab({ detail: { id: caseId, tasks } }: { detail: ConsultingCase }) {
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf: id => partOf(consultingCaseQuery(caseId), now => now.tasks.find(task => task.id === id)),
    title: 'Görevi Düzenle',
    errorText: 'Görev yüklenemedi',
    form: (task, onClose) => <CaseTaskModal caseId={caseId} editing={task} onClose={onClose} />,
    deletionOf: ({ id }) =>
      consultingDeletion({
        title: 'Görevi Sil',
        message: 'Bu görevi silmek istediğinize emin misiniz?',
        send: () => caseTasksApi.delete(id),
        done: 'Görev silindi',
        failed: 'Görev silinemedi',
      }),
  })
  return (
    <>
      <Panel
        title={`Görevler (${tasks.length})`}
        empty={tasks.length === 0 && 'Görev yok'}
        actions={
          <Button size="sm" icon={Plus} onClick={create}>
            Görev Ekle
          </Button>
        }
      >
        <ul className="space-y-3">
          {tasks.map(task => (
            <TaskEntry key={task.id} caseId={caseId} task={task} actions={actionsOf(task)} />
          ))}
        </ul>
      </Panel>
      {dialogs}
    </>
  )
}

interface TaskEntryProps {
  caseId: string
  task: CaseTask
  actions: ReactNode
}

function TaskEntry({ caseId, task, actions }: TaskEntryProps) {
  // Each task has its own `useWrite`: quick changes of two tasks are both sent.
  const move = useWrite({
    send: (status: CaseTaskStatus) => updateTask(caseId, task, { status }),
    seen: factsIn(consultingCaseQuery(caseId), ({ tasks }) => tasks.find(({ id }) => id === task.id)?.status),
    changes: ['cases'],
    done: 'Görev durumu güncellendi',
    failed: 'Görev güncellenemedi',
    errorText: consultingErrorText,
  })
  const facts = [
    task.dueDate ? `Son tarih: ${formatIsoDateDotted(task.dueDate)}` : 'Son tarih yok',
    task.assignedStaffName,
    task.completedAt && `Tamamlandı: ${formatLocalDay(task.completedAt)}`,
  ]
  return (
    <li className="flex flex-wrap items-start gap-3 rounded-md border border-line p-3">
      <div className="min-w-0 flex-1 basis-64">
        <p className="flex flex-wrap items-center gap-2">
          <span className="font-medium">{task.title}</span>
          <TaskStatusBadge value={task.status} label={task.statusName} />
          <PriorityBadge value={task.priority} label={task.priorityName} />
          {task.isOverdue && <ToneBadge tone="red">Gecikmiş</ToneBadge>}
        </p>
        {task.description && <p className="mt-1 whitespace-pre-line wrap-anywhere">{task.description}</p>}
        <p className="mt-1 text-faint text-sm">{joined(' • ', ...facts)}</p>
      </div>
      <SelectInput
        aria-label={`${task.title}: durum`}
        className="w-40!"
        options={STATUSES}
        value={task.status}
        disabled={move.isPending}
        onChange={event => move.run(Number(event.target.value))}
      />
      {actions}
    </li>
  )
}
