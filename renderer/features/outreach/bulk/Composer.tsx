/*
 * Puts together one bulk campaign for a channel and hands it over for sending. The text, file and
 * limit live in a store per channel, while the selected businesses come from the caller, which
 * shares them between channels. Both sources are reduced to recipients, a request and a readiness
 * flag on each render. Once a campaign is queued, only the parts that are still as they were get
 * cleared, and its job card appears.
 */
import { useQuery } from '@tanstack/react-query'
import { useCallback, useMemo, useState } from 'react'
import { useStore } from 'zustand'
import { type OutreachChannel, tenantRecipientsQuery } from '@/services/api/bulkOutreach'
import { type Campaign, keptCampaign, textsOf } from './draft'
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

/** The caller renders one for each channel: its `channel` must not change. */
export function Composer({ channel, mayLinkChats, businesses }: ComposerProps) {
  // The store itself is needed besides its content: SendCampaign gets it as `about`, and
  // `onQueued` reads the newest campaign from it.
  const kept = keptCampaign(channel)
  const draft = useStore(kept, ({ campaign }) => campaign)
  // Merges into the newest campaign, so two quick changes don't overwrite each other. Each edit
  // makes a new object and resets `isSent`; `onQueued` depends on that new identity to notice
  // edits made since.
  const change = useCallback(
    (changes: Partial<Campaign>) =>
      kept.setState(({ campaign }) => ({ campaign: { ...campaign, ...changes }, isSent: false })),
    [kept],
  )
  const { file, maxCount } = draft
  // Also the card's key, so a second campaign gets a new card and not the state of the first.
  const [jobId, setJobId] = useState<string | null>(null)
  // Runs for e-mail as well, since a hook can't be skipped; `isWritten` ignores the result there.
  const sms = useMemo(() => analyzeSmsMessage(draft.message), [draft.message])

  const { selected, onSelect, isOpen } = businesses
  // Not fetched until the picker opens or something is selected, as nothing else here needs the
  // list.
  const offered = useQuery({ ...tenantRecipientsQuery, enabled: isOpen || selected.size > 0 })
  // The selection is shared by both channels, so it is narrowed to this one. With 5 businesses
  // selected and 3 reachable here, the card counts 3 and the request carries 3 ids. While the list
  // is loading the result is empty, which is why `isReady` checks for the data too.
  const tenantIds = useMemo(
    () => selectedReachableTenantIds(offered.data ?? [], selected, channel),
    [offered.data, selected, channel],
  )
  const recipients = useMemo(() => fileRecipients(file, channel), [file, channel])
  const { max, error: maxCountError } = readMaxCount(maxCount)
  // An e-mail needs both a subject and a body, and spaces alone don't count.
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
        maxCount={maxCount}
        maxCountError={maxCountError}
        onChange={change}
      />
      {jobId && <JobCard key={jobId} jobId={jobId} channel={channel} onClose={() => setJobId(null)} />}
      <SendCampaign
        about={kept}
        request={{
          channel,
          templateId: draft.templateId || undefined,
          ...textsOf(channel, draft),
          recipients,
          tenantIds: tenantIds.length > 0 ? tenantIds : undefined,
          maxCount: max,
        }}
        smsParts={sms.parts}
        // Until their list is loaded, the selected businesses would be left out.
        isReady={isWritten && !maxCountError && (selected.size === 0 || offered.data !== undefined)}
        onQueued={id => {
          // A text or recipients for the next campaign, entered meanwhile, stay.
          kept.setState(({ campaign: now }) => ({
            campaign: {
              ...now,
              file: now.file === file ? null : now.file,
              maxCount: now.maxCount === maxCount ? '' : now.maxCount,
            },
            isSent: now === draft,
          }))
          // Compares the Set by identity: a selection changed in the meantime is another Set and
          // is kept.
          onSelect(now => (now === selected ? new Set() : now))
          setJobId(id)
        }}
        onScopeChanged={known => onSelect(before => new Set([...before].filter(id => known.has(id))))}
      />
    </div>
  )
}
