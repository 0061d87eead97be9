/*
 * Lets the user pick an active chat link, or create one on the spot, and hands its address to the
 * message being written. The dialog owns the chosen id, the link text and the half-typed new link,
 * while the choice list and the quick form are controlled by it. A created link reports its id
 * through the same setter as a radio click, so it counts as chosen once the query's data holds it.
 * Submitting inserts nothing unless the chosen link is in that data and still active.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import toast from 'react-hot-toast'
import {
  type OutreachChatLink,
  outreachChatApi,
  outreachChatErrorMessage,
  outreachChatLinksQuery,
  showSavedLink,
} from '@/services/api/outreachChat'
import { Button } from '@/ui/Button'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import {
  isChatLinkActive,
  type LinkForm,
  linkRequest,
  OUTREACH_LINK_TITLE_MAX,
  OUTREACH_WELCOME_MESSAGE_MAX,
  validateOutreachLinkForm,
} from '../chat/links'
import { type InsertDialogProps, LinkTextField } from './InsertLinkDialog'

/** Offers the addresses at which recipients can talk with the platform's administrators. */
export function InsertChatLinkDialog({ isHtml, onClose, onInsert }: InsertDialogProps) {
  // The spread keeps the shared key and fetch function, so the cached list is reused. The override
  // turns off interval polling for this dialog, whatever the shared options say.
  const links = useQuery({ ...outreachChatLinksQuery, refetchInterval: false })
  const [chosenId, setChosenId] = useState('')
  const [text, setText] = useState('')
  // NO_LINK is declared further down the module. That works because this line runs at render time,
  // after the whole module has been evaluated.
  const [newLink, setNewLink] = useState(NO_LINK)
  // Looked up anew in each render, so that only the id is state. If a refetch drops the link or it
  // stops being active, this becomes undefined and canSubmit turns false, although chosenId still
  // holds the old id.
  const chosen = links.data?.find(link => link.id === chosenId && isChatLinkActive(link))
  return (
    <RecordDialog
      title="Görüşme Linki Ekle"
      size="lg"
      submitLabel="Mesaja Ekle"
      cancelLabel="Vazgeç"
      canSubmit={chosen !== undefined}
      onClose={onClose}
      onSubmit={() => chosen && onInsert(chosen.url, text)}
    >
      <div className="space-y-4">
        <p className="text-muted text-sm">
          Alıcı bağlantıya tıklayınca e-posta, ad soyad ve telefonunu girip SMS koduyla doğrular; görüşme Canlı
          Görüşmeler ekranına düşer.
        </p>
        <fieldset>
          <legend className="mb-2 font-medium">Aktif görüşme linkleri</legend>
          <QueryView query={links} loading={<p className="text-faint">Yükleniyor…</p>} errorText="Linkler yüklenemedi.">
            {rows => (
              <LinkChoices
                links={rows.filter(link => isChatLinkActive(link))}
                chosenId={chosenId}
                onChoose={setChosenId}
              />
            )}
          </QueryView>
        </fieldset>
        <QuickLink values={newLink} onChange={setNewLink} onCreated={setChosenId} />
        {isHtml && <LinkTextField value={text} onChange={setText} />}
      </div>
    </RecordDialog>
  )
}

interface LinkChoicesProps {
  links: readonly OutreachChatLink[]
  chosenId: string
  onChoose: (id: string) => void
}

/**
 * Expects links that the caller has already filtered to active ones, and points to the form below
 * when none remain. The radios take their checked state from chosenId, so a link chosen by its
 * creation is marked here just like a clicked one.
 */
const LinkChoices = ({ links, chosenId, onChoose }: LinkChoicesProps) =>
  links.length === 0 ? (
    <p className="text-faint">Aktif görüşme linki yok. Aşağıdan hızlıca oluşturabilirsiniz.</p>
  ) : (
    <div className="max-h-60 space-y-2 overflow-y-auto">
      {links.map(({ id, title, url, sessionCount, activeSessionCount, expiresAt }) => (
        <label
          key={id}
          className="flex cursor-pointer gap-3 rounded-md border border-line px-3 py-2 has-checked:border-accent has-checked:bg-accent-soft"
        >
          <input
            type="radio"
            name="chat-link"
            className="mt-1 accent-accent"
            checked={id === chosenId}
            onChange={() => onChoose(id)}
          />
          <span className="min-w-0 wrap-anywhere">
            <span className="block font-medium">{title}</span>
            <span className="block text-muted text-sm">{url}</span>
            <span className="block text-faint text-xs">
              {sessionCount} görüşme · {activeSessionCount} aktif
              {expiresAt && ` · Bitiş: ${formatTime(expiresAt, 'dd.MM.yyyy HH:mm')}`}
            </span>
          </span>
        </label>
      ))}
    </div>
  )

/**
 * Start values of the quick form, and what it returns to after a link was created. The form has
 * inputs for the title and the welcome message only, so expiresAt and isActive reach the
 * validation and the request as they stand here.
 */
const NO_LINK: LinkForm = { title: '', welcomeMessage: '', expiresAt: '', isActive: true }

interface QuickLinkProps {
  values: LinkForm
  onChange: (values: LinkForm) => void
  onCreated: (id: string) => void
}

/**
 * Holds no values itself: each keystroke sends a full copy of the form to the parent, with one
 * field replaced. This state is separate from the dialog's own submit, so a half-typed link
 * doesn't block inserting an existing one.
 */
function QuickLink({ values, onChange, onCreated }: QuickLinkProps) {
  const client = useQueryClient()
  const create = useWrite({
    // The key goes along so that a repeated attempt can be recognised as the same creation instead
    // of making a second link.
    send: (link: LinkForm, { idempotencyKey }) => outreachChatApi.createLink(linkRequest(link), idempotencyKey),
    changes: ['messages'],
    done: 'Görüşme linki oluşturuldu.',
    failed: 'Görüşme linki oluşturulamadı.',
    errorText: outreachChatErrorMessage,
    onDone: link => showSavedLink(client, link),
    // The id comes from the created link, and choosing it replaces an earlier radio choice. Going
    // back to NO_LINK empties both inputs, ready for another link.
    onClose({ id }) {
      onCreated(id)
      onChange(NO_LINK)
    },
  })
  const submit = () => {
    // A truthy result is the text to show: nothing is sent then, and the typed values stay for
    // correction.
    const refusal = validateOutreachLinkForm(values)
    if (refusal) toast.error(refusal)
    else create.run(values)
  }
  return (
    <fieldset className="space-y-2 rounded-md bg-sunken p-3">
      <legend className="float-left mb-2 w-full font-medium">Hızlı yeni link oluştur</legend>
      <TextInput
        aria-label="Başlık"
        placeholder="Başlık (ör. Ekim kampanyası görüşmeleri)"
        maxLength={OUTREACH_LINK_TITLE_MAX}
        value={values.title}
        onChange={event => onChange({ ...values, title: event.target.value })}
        onKeyDown={event => {
          // Other keys keep their normal effect. The welcome message has no such handler, because
          // Enter starts a new line in a text area.
          if (event.key !== 'Enter') return
          // Enter would also submit the dialog around this form, which inserts another link.
          event.preventDefault()
          submit()
        }}
      />
      <TextArea
        aria-label="Karşılama mesajı"
        rows={2}
        className="min-h-0!"
        placeholder="Karşılama mesajı (opsiyonel)"
        maxLength={OUTREACH_WELCOME_MESSAGE_MAX}
        value={values.welcomeMessage}
        onChange={event => onChange({ ...values, welcomeMessage: event.target.value })}
      />
      <Button size="sm" look="secondary" busy={create.isPending && 'Oluştur ve seç'} onClick={submit}>
        Oluştur ve seç
      </Button>
    </fieldset>
  )
}
