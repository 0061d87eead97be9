import { useQuery } from '@tanstack/react-query'
import { useMemo, useState } from 'react'
import { type BulkRecipientParseResult, type OutreachChannel, tenantRecipientsQuery } from '@/services/api/bulkOutreach'
import { keptForSession } from '@/services/keptForSession'
import { EMPTY_DRAFT, textsOf } from './draft'
import { JobCard } from './JobCard'
import { MessageCard } from './MessageCard'
import { RecipientsCard } from './RecipientsCard'
import { fileRecipients, readMaxCount, selectedReachableTenantIds } from './recipients'
import { SendCampaign } from './SendCampaign'
import { analyzeSmsMessage } from './smsText'
import { TemplateCard } from './TemplateCard'
import type { BusinessChoice } from './TenantPicker'

interface ComposerProps {
  channel: OutreachChannel
  mayLinkChats: boolean
  businesses: BusinessChoice
}

/** What was written and not sent yet, for whoever looks at another page meanwhile. */
const unsent = keptForSession(() => ({ draft: EMPTY_DRAFT }))

/** Its caller gives each channel a fresh one. */
export function Composer({ channel, mayLinkChats, businesses }: ComposerProps) {
  const kept = unsent(channel)
  const [draft, setDraft] = useState(kept.draft)
  const change = (changes: Partial<typeof EMPTY_DRAFT>) =>
    setDraft(before => {
      kept.draft = { ...before, ...changes }
      return kept.draft
    })
  const [file, setFile] = useState<BulkRecipientParseResult | null>(null)
  const [maxCount, setMaxCount] = useState('')
  const [jobId, setJobId] = useState<string | null>(null)
  const sms = useMemo(() => analyzeSmsMessage(draft.message), [draft.message])

  const { selected, onSelect, isOpen } = businesses
  const offered = useQuery({ ...tenantRecipientsQuery, enabled: isOpen || selected.size > 0 })
  const tenantIds = useMemo(
    () => selectedReachableTenantIds(offered.data ?? [], selected, channel),
    [offered.data, selected, channel],
  )
  const recipients = useMemo(() => fileRecipients(file, channel), [file, channel])
  const { max, error: maxCountError } = readMaxCount(maxCount)
  const isWritten = channel === 'sms' ? sms.canSend : Boolean(draft.subject.trim() && draft.body.trim())

  return (
    <div className="space-y-4">
      <TemplateCard channel={channel} draft={draft} onChange={change} />
      <MessageCard channel={channel} draft={draft} sms={sms} mayLinkChats={mayLinkChats} onChange={change} />
      <RecipientsCard
        channel={channel}
        businesses={businesses}
        businessCount={tenantIds.length}
        file={file}
        onFile={setFile}
        maxCount={maxCount}
        maxCountError={maxCountError}
        onMaxCount={setMaxCount}
      />
      {jobId && <JobCard key={jobId} jobId={jobId} channel={channel} onClose={() => setJobId(null)} />}
      <SendCampaign
        request={{
          channel,
          templateId: draft.templateId || undefined,
          ...textsOf(channel, draft),
          recipients,
          tenantIds: tenantIds.length > 0 ? tenantIds : undefined,
          maxCount: max,
        }}
        smsParts={sms.parts}
        isReady={isWritten && !maxCountError}
        onQueued={id => {
          kept.draft = EMPTY_DRAFT
          setJobId(id)
        }}
        onScopeChanged={known => onSelect(before => new Set([...before].filter(id => known.has(id))))}
      />
    </div>
  )
}
