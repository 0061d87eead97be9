/*
 * Shows the blocked recipients of one channel and lets the user add more. The list comes from a
 * query for that channel, while the form above it writes through its own request and names
 * 'messages' as the data it changes. Typed text is split into separate targets before it is sent,
 * and each entry's stored reason is translated into a badge and a detail for display.
 */
import { useQuery } from '@tanstack/react-query'
import { Ban } from 'lucide-react'
import toast from 'react-hot-toast'
import {
  bulkOutreachApi,
  type OutreachChannel,
  type OutreachSuppression,
  outreachSuppressionsQuery,
} from '@/services/api/bulkOutreach'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { TextArea, TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { splitTargets, suppressionSource } from './blocking'

/**
 * Keyed by channel, so a further channel needs an entry here.
 */
const PLACEHOLDERS = {
  sms: '05XX..., 05XX... (her satıra bir numara)',
  email: 'ornek@firma.com (her satıra bir adres)',
}

/**
 * Recipients that no campaign reaches. The caller renders one for each channel: phone numbers typed into the form for
 * SMS must not be added to the blocked e-mail addresses.
 */
export function BlockList({ channel }: { channel: OutreachChannel }) {
  const blocked = useQuery(outreachSuppressionsQuery(channel))
  // The form sits outside QueryView, so targets can be blocked even while the list is loading or
  // has failed to load.
  return (
    <Panel
      title="Engel Listesi"
      note="Alıcıların kendi çıkışları (SMS kodu / e-posta bağlantısı) buraya otomatik eklenir; listedeki hedefler tüm toplu gönderimlerde atlanır."
    >
      <NewTargets channel={channel} />
      <QueryView query={blocked} errorText="Engel listesi yüklenemedi.">
        {entries => (
          <ul aria-label="Engellenenler" className="mt-4 max-h-96 divide-y divide-line overflow-y-auto">
            {entries.map(entry => (
              <Entry key={entry.id} entry={entry} />
            ))}
          </ul>
        )}
      </QueryView>
    </Panel>
  )
}

/**
 * `block` and `form` refer to each other: submitting runs the write, and a finished write clears
 * the form. This works in either order because both references sit in callbacks that run after the
 * two constants are set.
 */
function NewTargets({ channel }: { channel: OutreachChannel }) {
  const block = useWrite({
    send: (entry: { targets: string[]; reason?: string }) => bulkOutreachApi.addSuppression({ channel, ...entry }),
    changes: ['messages'],
    // The number comes from the server's answer, not from the count of typed targets, so the two
    // may differ.
    done: ({ added }) => `${added} kayıt eklendi`,
    failed: 'Eklenemedi',
    onDone: () => form.clearSent(),
  })
  const form = useForm({
    initialValues: { targets: '', reason: '' },
    // Text of nothing but spaces or line breaks stops here with a toast and sends no request. An
    // empty reason is passed as undefined, so it isn't sent as a blank one.
    onSubmit: ({ targets, reason }) =>
      targets.trim()
        ? block.run({ targets: splitTargets(targets), reason: reason || undefined })
        : toast.error('Hedef girin'),
  })
  // There is no form element around these inputs; the button's click is what submits.
  return (
    <div className="space-y-2">
      <FormField label="Engellenecek hedefler" hidesLabel>
        <TextArea rows={3} placeholder={PLACEHOLDERS[channel]} {...form.field('targets')} />
      </FormField>
      <div className="flex gap-2">
        <TextInput aria-label="Sebep" placeholder="Sebep (opsiyonel)" {...form.field('reason')} />
        <Button look="secondary" icon={Ban} busy={block.isPending && 'Engelle'} onClick={() => form.handleSubmit()}>
          Engelle
        </Button>
      </div>
    </div>
  )
}

function Entry({ entry }: { entry: OutreachSuppression }) {
  // The raw reason isn't shown directly: this call splits it into a label, a detail and whether
  // the recipient opted out themselves, which turns the badge green instead of gray.
  const { isOwnWish, label, detail } = suppressionSource(entry.reason)
  return (
    <li className="py-2">
      <p className="flex flex-wrap items-baseline gap-x-3">
        <span className="mr-auto min-w-0 wrap-anywhere">{entry.normalizedTarget}</span>
        <time className="text-faint text-xs">{formatTime(entry.createdAt, 'dd.MM.yyyy', { missing: '' })}</time>
      </p>
      <p className="flex flex-wrap items-center gap-2 text-muted text-sm">
        <ToneBadge wrap tone={isOwnWish ? 'green' : 'gray'} title={label}>
          {label}
        </ToneBadge>
        {detail}
      </p>
    </li>
  )
}
