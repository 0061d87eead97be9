/*
 * Loads, saves and deletes the named message templates of one channel and fills the draft from a
 * chosen one. The parent owns the draft, and its templateId decides whether saving updates a
 * stored template or creates a new one. A write may end after the user has moved on, so the
 * callbacks compare what was sent with the campaign store as it is by then. After a save the list
 * is fetched again, and useOpenQuestion is held off until that is done.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Save, Trash2 } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import {
  bulkOutreachApi,
  type OutreachChannel,
  type OutreachTemplateTexts,
  outreachTemplatesQuery,
} from '@/services/api/bulkOutreach'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { createTryStore } from '@/ui/tries'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite } from '@/ui/useWrite'
import { type Draft, keptCampaign, textsOf, withTemplate } from './draft'

interface TemplateCardProps {
  channel: OutreachChannel
  draft: Draft
  onChange: (changes: Partial<Draft>) => void
}

export function TemplateCard({ channel, draft, onChange }: TemplateCardProps) {
  const { templateId, templateName } = draft
  // An empty list stands in until the templates arrive, so isStored is false during the first
  // load.
  const { data: templates = [] } = useQuery(outreachTemplatesQuery(channel))
  const queryClient = useQueryClient()
  /** The saved texts are being fetched. */
  const [isSettling, setSettling] = useState(false)
  // Reads the store at the moment of the call. The draft prop inside a callback belongs to the
  // render that made the callback and may miss what was chosen while a request ran.
  const draftNow = () => keptCampaign(channel).getState().campaign
  // Passed uncalled, so React creates the store once and keeps it for the life of the card.
  // Calling it here would make a new one in each render.
  const [tries] = useState(createTryStore)
  const save = useWrite({
    // A truthy id updates that template, otherwise a new one is created. Only creation passes the
    // key, because repeating it could leave two templates, whereas a repeated update just sets the
    // same texts again.
    send: ({ id, ...texts }: OutreachTemplateTexts & { id: string }, { idempotencyKey }) =>
      id
        ? bulkOutreachApi.updateTemplate(channel, id, texts)
        : bulkOutreachApi.createTemplate(channel, texts, idempotencyKey),
    about: tries,
    // Nobody can have changed a new template, so it is sent without fetching the list.
    seen: templateId
      ? factsIn(outreachTemplatesQuery(channel), rows => rows.find(({ id }) => id === templateId))
      : undefined,
    changes: ['messages'],
    done: 'Şablon kaydedildi',
    failed: 'Şablon kaydedilemedi',
    // The second argument is what was sent, with the id and name as they were at the click.
    async onDone(saved, { id, name }) {
      // These shadow the component's values of the same names, which may be outdated by now. If
      // "Ekim" was sent as new and the name has since become "Ekim 2", the comparison fails and
      // the draft stays without the new id.
      const { templateId, templateName } = draftNow()
      // Another template may have been chosen meanwhile, or the next new one begun.
      if (saved?.id && templateId === id && templateName === name) onChange({ templateId: saved.id })
      // Until the refetch ends, the cached list may still hold the texts from before the save.
      setSettling(true)
      // This promise resolves even if the fetch fails, since throwOnError isn't set, so the flag
      // is reset in that case too.
      await queryClient.refetchQueries(outreachTemplatesQuery(channel))
      setSettling(false)
    },
  })
  const remove = useWrite({
    send: ({ id }: { id: string }) => bulkOutreachApi.deleteTemplate(channel, id),
    changes: ['messages'],
    done: 'Şablon silindi',
    failed: 'Şablon silinemedi',
    // Resets the draft only if the deleted template is still the chosen one; a template picked
    // meanwhile keeps its texts. The select's placeholder entry leads to the same
    // withTemplate(undefined), as no template matches it.
    onDone: (_, { id }) => draftNow().templateId === id && onChange(withTemplate(undefined)),
  })
  // False for a new template, and also for a kept id that the loaded list no longer contains.
  const isStored = templates.some(({ id }) => id === templateId)
  // The texts count as they were when the template was chosen or last saved.
  useOpenQuestion(save, isStored && !isSettling)
  return (
    <Panel title="Şablon">
      <div className="grid items-end gap-3 cw-sm:grid-cols-[minmax(0,1fr)_minmax(0,1fr)_auto]">
        <FormField label="Kayıtlı Şablon">
          <SelectInput
            placeholder="— Yeni / Satır içi —"
            options={templates.map(({ id, name }) => ({ value: id, label: name }))}
            value={templateId}
            onChange={event => onChange(withTemplate(templates.find(({ id }) => id === event.target.value)))}
          />
        </FormField>
        <FormField label="Şablon Adı">
          <TextInput
            placeholder="Örn. Yıl Sonu Kampanyası"
            value={templateName}
            onChange={event => onChange({ templateName: event.target.value })}
          />
        </FormField>
        <div className="flex gap-2">
          <Button
            look="secondary"
            icon={Save}
            busy={save.isPending && 'Kaydediliyor...'}
            onClick={() =>
              templateName.trim()
                ? save.run({ id: templateId, name: templateName, ...textsOf(channel, draft) })
                : toast.error('Şablon adı girin')
            }
          >
            {templateId ? 'Güncelle' : 'Kaydet'}
          </Button>
          {templateId && (
            <Button
              look="secondary"
              icon={Trash2}
              disabled={remove.isPending}
              onClick={() => remove.run({ id: templateId })}
            >
              Sil
            </Button>
          )}
        </div>
      </div>
    </Panel>
  )
}
