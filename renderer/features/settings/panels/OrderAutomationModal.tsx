/*
 * Lets the user pick the stages that new orders pass by themselves, as a timeline and as a list of
 * switches drawn from the same draft. A click sends the draft through applyAutomationStage, and
 * the result replaces it as a whole. Nothing is stored until the form is submitted; then the sent
 * stages also become the cached record, against which unsaved changes are measured.
 */
import { useQueryClient } from '@tanstack/react-query'
import { ChevronRight } from 'lucide-react'
import {
  type OrderAutomationSettings,
  orderAutomationSettingsApi,
  orderAutomationSettingsQuery,
} from '@/services/api/settings'
import { EditedRecord } from '@/ui/EditedRecord'
import { RecordDialog } from '@/ui/RecordDialog'
import { SwitchRow } from '@/ui/SwitchRow'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { AUTOMATION_STAGES, applyAutomationStage, isSameAutomation, stagesIn } from './automationStages'
import { UnsavedNote } from './UnsavedNote'

const TITLE = 'Sipariş Otomatik Süreçler'

/** Chooses the stages that new orders pass automatically. */
export function OrderAutomationModal({ onClose }: { onClose: () => void }) {
  return (
    <EditedRecord
      query={orderAutomationSettingsQuery()}
      title={TITLE}
      errorText="Ayarlar yüklenemedi."
      onClose={onClose}
    >
      {stored => <AutomationForm stored={stored} onClose={onClose} />}
    </EditedRecord>
  )
}

function AutomationForm({ stored, onClose }: { stored: OrderAutomationSettings; onClose: () => void }) {
  const client = useQueryClient()
  // The write isn't given onClose; just the dialog has it.
  const save = useWrite({
    send: orderAutomationSettingsApi.update,
    changes: ['settings'],
    done: 'Sipariş otomasyon ayarları kaydedildi',
    failed: 'Sipariş otomasyon ayarları kaydedilirken hata oluştu',
    // The second argument is what was sent. Putting it into the cache makes the stored stages
    // equal to the draft without waiting for a refetch, so the note about unsaved changes can go.
    onDone: (_, sent) => client.setQueryData(orderAutomationSettingsQuery().queryKey, sent),
  })
  // All stages sit in one form value instead of a field each, because one click may have to change
  // several of them together.
  const form = useForm({
    initialValues: { draft: stagesIn(stored) },
    // Mixed with a colleague's changes, a stage could be on without those that it needs.
    states: ['draft'],
    onSubmit: ({ draft }) => save.run(draft),
  })
  const { draft } = form.values
  // The stages are compared with the stored ones instead of counting clicks, so a draft that is
  // changed and then changed back has nothing to save.
  const hasChanges = !isSameAutomation(draft, stored)
  return (
    <RecordDialog
      title={TITLE}
      size="2xl"
      cancelLabel="Kapat"
      hasChanges={hasChanges}
      summary={hasChanges && <UnsavedNote />}
      form={form}
      save={save}
      onClose={onClose}
    >
      <h3 className="font-semibold">Sipariş Zaman Çizelgesi</h3>
      <p className="mt-1 text-muted">
        Alış Satış Stok ekranından ya da Siparişler ekranındaki Yeni Sipariş penceresinden oluşturulan kayıtların hangi
        aşamaya kadar otomatik ilerleyeceğini seçin. Varsayılan: kapalı.
      </p>
      <ol className="my-4 flex flex-wrap items-center gap-2">
        <Stage label="Sipariş" isActive />
        {AUTOMATION_STAGES.map(({ field, chip }) => (
          <Stage key={field} label={chip} isActive={draft[field]} follows />
        ))}
      </ol>
      <div className="space-y-3">
        {AUTOMATION_STAGES.map(({ field, title, description }) => (
          <SwitchRow
            key={field}
            title={title}
            description={description}
            value={draft[field]}
            onToggle={() => form.setValue('draft', applyAutomationStage(draft, field, !draft[field]))}
          />
        ))}
      </div>
    </RecordDialog>
  )
}

/**
 * The arrow is drawn in front of a stage that follows another. The order itself comes first, so it
 * has no arrow, and it is active whatever the draft says.
 */
const Stage = ({ label, isActive, follows = false }: { label: string; isActive: boolean; follows?: boolean }) => (
  <li className={`flex items-center gap-2 ${isActive ? 'text-indigo-ink' : 'text-faint'}`}>
    {follows && <ChevronRight size={16} aria-hidden />}
    <span className={`rounded-full px-3 py-1 font-medium text-sm ${isActive ? 'bg-indigo-soft' : 'bg-sunken'}`}>
      {label}
    </span>
  </li>
)
