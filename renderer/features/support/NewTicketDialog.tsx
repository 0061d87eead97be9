/*
 * Collects a new support ticket with its attachments and sends it. The texts and choices live in
 * the form, while the staged files have their own state, which `ticketFiles` turns into ids for
 * the write and props for the picker. Trimmed texts decide whether the dialog can be submitted,
 * and the same trimming is applied to what is sent. Once the ticket exists, the caller is told
 * through `onCreated`; leaving the dialog without one goes through `onClose`.
 */
import { useState } from 'react'
import { supportErrorText } from '@/services/api/supportErrors'
import { type StagedSupportAttachment, supportTicketsApi } from '@/services/api/supportTickets'
import { toSelectOptions } from '@/services/enums/options'
import {
  SUPPORT_TICKET_CATEGORY_LABELS,
  SUPPORT_TICKET_MESSAGE_MAX,
  SUPPORT_TICKET_PRIORITY_LABELS,
  SUPPORT_TICKET_SUBJECT_MAX,
  SupportTicketPriority,
} from '@/services/enums/support'
import { FormField } from '@/ui/FormField'
import { LengthCounter } from '@/ui/LengthCounter'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { SupportAttachmentPicker } from '@/ui/SupportAttachmentPicker'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { ticketFiles } from './ticketFiles'
import type { SupportTicketPrefill } from './ticketPrefill'

interface NewTicketDialogProps {
  initial?: SupportTicketPrefill | null
  onClose: () => void
  /** Called without an id if the server's answer lacks it. */
  onCreated: (id?: string) => void
}

/**
 * Stands in for a null or undefined prefill, so the destructuring below has an object to work on.
 * Its category 0 becomes the string '0' in the form.
 */
const NOTHING: SupportTicketPrefill = { subject: '', description: '', category: 0 }

export function NewTicketDialog({ initial, onClose, onCreated }: NewTicketDialogProps) {
  // The spread passes the staged files and their setter as the last two arguments. The state
  // itself belongs to this component, so it goes when the dialog unmounts.
  const files = ticketFiles(supportTicketsApi, ...useState<readonly StagedSupportAttachment[]>([]))
  const create = useWrite({
    send: (ticket: Parameters<typeof supportTicketsApi.createTicket>[0], { idempotencyKey }) =>
      supportTicketsApi.createTicket(ticket, idempotencyKey),
    changes: ['messages'],
    done: 'Destek talebiniz oluşturuldu. En kısa sürede dönüş yapılacaktır.',
    failed: 'Destek talebi oluşturulamadı.',
    errorText: supportErrorText,
    toastsFailure: true,
    // Runs with the server's answer and passes its id on. The dialog's own `onClose` is a
    // different path and reports no ticket.
    onClose: ({ id }) => onCreated(id),
  })
  // Renamed because `subject` and `description` are used below for the trimmed current texts.
  // These first values only seed the form.
  const { subject: firstSubject, description: firstDescription, category } = initial ?? NOTHING
  const form = useForm({
    initialValues: {
      subject: firstSubject,
      description: firstDescription,
      category: String(category),
      priority: String(SupportTicketPriority.Normal),
    },
    // The selects hold strings, so category and priority are turned back into numbers here. The
    // attachment ids are added from the staged files, as the form knows nothing of them.
    onSubmit: ({ subject, description, category, priority }) =>
      create.run({
        subject: subject.trim(),
        description: description.trim(),
        category: Number(category),
        priority: Number(priority),
        attachmentIds: files.attachmentIds,
      }),
  })
  const { values } = form
  // Trimmed for the checks only, while the inputs keep what was typed. A text of mere spaces thus
  // counts as empty and blocks the submit.
  const [subject, description] = [values.subject.trim(), values.description.trim()]
  // Measured on the trimmed texts, whereas the counters show the typed length. A subject of
  // exactly the maximum plus two trailing spaces is counted as too long by two, yet can be sent.
  const isFitting = subject.length <= SUPPORT_TICKET_SUBJECT_MAX && description.length <= SUPPORT_TICKET_MESSAGE_MAX
  // The files sit outside the form, so they are reported as unsaved separately.
  useUnsavedChanges(files.hasFiles)
  return (
    <RecordDialog
      isFinal
      title="Yeni Destek Talebi"
      size="2xl"
      form={form}
      save={create}
      canSubmit={subject !== '' && description !== '' && isFitting}
      submitLabel="Talebi Gönder"
      savingLabel="Talebi Gönder"
      cancelLabel="Vazgeç"
      noValidate
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField
          label="Konu"
          required
          action={<LengthCounter length={values.subject.length} max={SUPPORT_TICKET_SUBJECT_MAX} />}
          error={tooLong('Konu', subject, SUPPORT_TICKET_SUBJECT_MAX)}
        >
          <TextInput placeholder="Sorununuzu tek cümleyle özetleyin" {...form.field('subject')} />
        </FormField>
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Kategori">
            <SelectInput options={toSelectOptions(SUPPORT_TICKET_CATEGORY_LABELS)} {...form.field('category')} />
          </FormField>
          <FormField label="Öncelik" hint="Önceliği destek ekibi gerekirse yeniden değerlendirir.">
            <SelectInput options={toSelectOptions(SUPPORT_TICKET_PRIORITY_LABELS)} {...form.field('priority')} />
          </FormField>
        </div>
        <FormField
          label="Açıklama"
          required
          action={<LengthCounter length={values.description.length} max={SUPPORT_TICKET_MESSAGE_MAX} />}
          error={tooLong('Açıklama', description, SUPPORT_TICKET_MESSAGE_MAX)}
        >
          <TextArea
            rows={7}
            placeholder="Sorunu adım adım anlatın: ne yapmaya çalıştınız, ne bekliyordunuz, ne oldu?"
            {...form.field('description')}
          />
        </FormField>
        <SupportAttachmentPicker
          {...files.picker}
          label="Ekran görüntüsü / dosya ekleyin"
          disabled={create.isPending}
        />
      </div>
    </RecordDialog>
  )
}

/**
 * A text of exactly `max` characters passes, in step with the `<=` that decides whether the dialog
 * can be submitted. With a maximum of 5, five characters give undefined and six give the message.
 */
const tooLong = (name: string, text: string, max: number) =>
  text.length > max ? `${name} en fazla ${max} karakter olabilir.` : undefined
