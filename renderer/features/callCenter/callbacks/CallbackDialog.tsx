/*
 * Plans a new callback or postpones an existing one with the same form. An existing callback is
 * first loaded again through `EditedRecord`, and only the loaded record reaches the editor; a new
 * one starts from a default time. The form's local Turkish time is checked by
 * `validateCallbackDue`, whose `dueAt` is what gets sent.
 */
import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import {
  callCenterAgentsQuery,
  callCenterApi,
  pendingCallbackQuery,
  type ScheduledCallback,
} from '@/services/api/callCenter'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { toIstanbulLocalInput } from '@/utils/dates'
import { useCallCenterWrite } from '../useCallCenterWrite'
import { defaultCallbackDue, validateCallbackDue } from './callbackTime'

interface CallbackDialogProps {
  /** The business of a new callback. */
  tenantId: string
  /** The callback to postpone. Undefined for a new record. */
  callback?: ScheduledCallback
  /**
   * Decides whether the assignee can be chosen, and that only for a new callback.
   */
  isSystemAdmin: boolean
  onClose: () => void
}

const POSTPONE_TITLE = 'Tekrar Aramayı Ertele'

/**
 * The callback from the list serves only to build the query. The editor gets `current` instead, so
 * a time changed since the list was loaded is the one that appears in the form.
 */
export const CallbackDialog = ({ callback, ...rest }: CallbackDialogProps) =>
  callback ? (
    <EditedRecord
      query={pendingCallbackQuery(callback)}
      title={POSTPONE_TITLE}
      errorText="Tekrar arama yüklenemedi; artık beklemede olmayabilir."
      onClose={rest.onClose}
    >
      {current => <CallbackEditor {...rest} callback={current} />}
    </EditedRecord>
  ) : (
    <CallbackEditor {...rest} />
  )

function CallbackEditor({ tenantId, callback, isSystemAdmin, onClose }: CallbackDialogProps) {
  const save = useCallCenterWrite({
    // Postponing sends the time and reason and leaves the assignee as it is. A new callback turns
    // an empty reason or assignee into null, and carries the idempotency key so that a repeated
    // request can be recognised as the same one.
    send: ({ dueAt, reason, assignee }: { dueAt: string; reason: string; assignee: string }, { idempotencyKey }) =>
      callback
        ? callCenterApi.updateCallback(callback.id, { dueAt, reason })
        : callCenterApi.createCallback(
            { tenantId, dueAt, reason: reason || null, assignedAgentUserId: assignee || null },
            idempotencyKey,
          ),
    done: callback ? 'Tekrar arama yeniden planlandı' : 'Tekrar arama planlandı',
    failed: 'Tekrar arama kaydedilemedi.',
    onClose,
  })
  // Keeps the same object between renders. Without the memo, `defaultCallbackDue()` would run on
  // each render and could give a different time while the agent is typing.
  const initialValues = useMemo(
    () => ({
      due: callback ? toIstanbulLocalInput(callback.dueAt) : defaultCallbackDue(),
      reason: callback?.reason ?? '',
      assignee: '',
    }),
    [callback],
  )
  const form = useForm({
    initialValues,
    states: ['due'],
    // Returns the message to show, or undefined when the time is acceptable.
    refuse({ due }) {
      const checked = validateCallbackDue(due)
      return 'error' in checked ? checked.error : undefined
    },
    // Checks again because the form holds only the local text, while the write needs the `dueAt`
    // that comes out of the check. The reason is trimmed, so one of spaces alone counts as empty.
    onSubmit({ due, reason, assignee }) {
      const checked = validateCallbackDue(due)
      if ('dueAt' in checked) save.run({ ...checked, reason: reason.trim(), assignee })
    },
  })
  return (
    <RecordDialog
      title={callback ? POSTPONE_TITLE : 'Tekrar Arama Planla'}
      subtitle={callback?.tenantName ?? undefined}
      form={form}
      save={save}
      noValidate
      cancelLabel="Vazgeç"
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Tarih ve saat (Türkiye saati)" required>
          <DateInput type="datetime-local" looks="ahead" {...form.control('due')} />
        </FormField>
        <FormField label="Sebep">
          <TextInput maxLength={1000} {...form.field('reason')} />
        </FormField>
        {isSystemAdmin && !callback && <AssigneeField {...form.field('assignee')} />}
      </div>
    </RecordDialog>
  )
}

/**
 * A component of its own, so that the agents are fetched only when the field is shown. Until they
 * arrive the list is empty and the placeholder stands for a callback without an owner.
 */
function AssigneeField(field: Pick<Parameters<typeof SelectInput>[0], 'value' | 'onChange' | 'onBlur'>) {
  const { data: agents = [] } = useQuery(callCenterAgentsQuery(false))
  return (
    <FormField label="Atanan temsilci">
      <SelectInput
        placeholder="Sahipsiz (herkes görebilir)"
        options={agents.map(({ userId, fullName, extension }) => ({
          value: userId,
          label: extension ? `${fullName} (${extension})` : fullName,
        }))}
        {...field}
      />
    </FormField>
  )
}
