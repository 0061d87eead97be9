/*
 * Lists the chat links and lets the user copy an address, switch a link on or off, or open one for
 * editing. LinksTab runs the query and passes the rows to LinkTable; the new and edit buttons both
 * report through onOpen. The switch looks up the current record before it sends the update, then
 * gives the answer to showSavedLink. COLUMNS holds the columns that depend on the row alone, and
 * LinkTable adds the two that need its write or its callback.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Copy, Plus } from 'lucide-react'
import {
  type OutreachChatLink,
  outreachChatApi,
  outreachChatErrorMessage,
  outreachChatLinksQuery,
  showSavedLink,
} from '@/services/api/outreachChat'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { useWrite } from '@/ui/useWrite'
import { formatTime, toTrDateString } from '@/utils/dates'
import { copyWithToast } from './copyWithToast'
import { isChatLinkActive } from './links'

/** The public addresses of the live chat. `onOpen` gets a link's id, or "new". */
export function LinksTab({ onOpen }: { onOpen: (link: string) => void }) {
  const links = useQuery(outreachChatLinksQuery)
  return (
    <div className="min-h-0 flex-1 overflow-y-auto">
      <Panel
        title="Görüşme Linkleri"
        note="Her bağlantı herkese açık tek bir adrestir; tıklayan her ziyaretçi formu doldurup telefonunu doğrulayınca yeni bir görüşme açılır. Pasif ya da süresi dolmuş bağlantı ziyaretçiye açılmaz."
        actions={
          <Button icon={Plus} onClick={() => onOpen('new')}>
            Yeni Bağlantı
          </Button>
        }
      >
        <QueryView query={links} errorText="Bağlantılar yüklenemedi." empty="Henüz görüşme bağlantısı yok.">
          {rows => <LinkTable links={rows} onEdit={onOpen} />}
        </QueryView>
      </Panel>
    </div>
  )
}

interface LinkTableProps {
  links: readonly OutreachChatLink[]
  onEdit: (id: string) => void
}

function LinkTable({ links, onEdit }: LinkTableProps) {
  const client = useQueryClient()
  const toggle = useWrite({
    async send(shown: OutreachChatLink) {
      // The flag comes from the clicked row, not from the looked-up record, so the request asks
      // for what the switch promised. A row shown as on sends false, even if a colleague has
      // already switched the link off.
      const { id, isActive } = shown
      // The request also contains the texts, which a colleague may have changed.
      const current = (await client.fetchQuery(outreachChatLinksQuery)).find(link => link.id === id)
      // Falls back to the clicked row when the id is not in the list. The null defaults make the
      // request name both optional fields even when the record lacks them.
      const { title, welcomeMessage = null, expiresAt = null } = current ?? shown
      return outreachChatApi.updateLink(id, { title, welcomeMessage, expiresAt, isActive: !isActive })
    },
    changes: [],
    done: ({ isActive }) => (isActive ? 'Bağlantı aktifleştirildi.' : 'Bağlantı pasifleştirildi.'),
    failed: 'Bağlantı güncellenemedi.',
    errorText: outreachChatErrorMessage,
    // `changes` is empty here, so the new state reaches the query client through this call with
    // the saved record.
    onDone: saved => showSavedLink(client, saved),
  })
  // Built inside the component because the two added columns use toggle and onEdit.
  const columns: Column<OutreachChatLink>[] = [
    ...COLUMNS,
    {
      header: 'Durum',
      // One write serves the whole table, so while it is pending the switch of every row is
      // disabled, not just the clicked one.
      cell: link => (
        <span className="flex items-center gap-2">
          <ToggleSwitch
            value={link.isActive}
            label={`${link.title}: aktif`}
            title={link.isActive ? 'Pasifleştir' : 'Aktifleştir'}
            disabled={toggle.isPending}
            onToggle={() => toggle.run(link)}
          />
          {link.isActive ? 'Aktif' : 'Pasif'}
        </span>
      ),
    },
    {
      header: 'İşlem',
      isActions: true,
      cell: link => (
        <Button size="sm" look="secondary" onClick={() => onEdit(link.id)}>
          Düzenle
        </Button>
      ),
    },
  ]
  return <DataTable label="Görüşme bağlantıları" rows={links} columns={columns} />
}

/**
 * The cells use endOf and hasExpired, which are constants declared further down. This works
 * because the cells run at render time, after the module has been evaluated; calling them while
 * building this array would throw.
 */
const COLUMNS: Column<OutreachChatLink>[] = [
  {
    header: 'Başlık',
    cell: ({ title, welcomeMessage, createdAt }) => (
      <div className="min-w-40">
        <p className="font-medium wrap-anywhere">{title}</p>
        {welcomeMessage && <p className="line-clamp-2 text-muted text-sm wrap-anywhere">{welcomeMessage}</p>}
        <p className="text-faint text-xs">Oluşturma: {toTrDateString(createdAt)}</p>
      </div>
    ),
  },
  {
    header: 'Bağlantı',
    from: 'lg',
    cell: ({ url }) => (
      <span className="flex items-center gap-1">
        <code className="min-w-0 rounded-sm bg-sunken px-1.5 py-0.5 text-xs wrap-anywhere">{url}</code>
        <IconButton icon={Copy} label="Bağlantıyı kopyala" onClick={() => copyWithToast(url, 'Bağlantı kopyalandı.')} />
      </span>
    ),
  },
  {
    header: 'Görüşmeler',
    from: 'md',
    className: 'whitespace-nowrap',
    cell: ({ sessionCount, activeSessionCount }) => (
      <>
        {sessionCount} toplam
        <span className="block text-faint text-xs">{activeSessionCount} aktif</span>
      </>
    ),
    // The cell's numbers as plain text: 12 sessions with 3 active give "12 toplam · 3 aktif".
    // Change both together.
    note: ({ sessionCount, activeSessionCount }) => `${sessionCount} toplam · ${activeSessionCount} aktif`,
  },
  {
    header: 'Bitiş',
    from: 'xl',
    // A link that is switched off gets no expiry mark, even when its end has passed, because
    // hasExpired requires isActive. The status column already shows it as "Pasif".
    cell: link => (
      <>
        {endOf(link)}
        {hasExpired(link) && <span className="block text-red-ink text-xs">Süresi doldu</span>}
      </>
    ),
    note: link => `${endOf(link)}${hasExpired(link) ? ' · Süresi doldu' : ''}`,
  },
]

const endOf = ({ expiresAt }: OutreachChatLink) => formatTime(expiresAt, 'dd.MM.yyyy HH:mm', { missing: 'Süresiz' })
/** The link is switched on, but its time has run out. */
const hasExpired = (link: OutreachChatLink) => link.isActive && !isChatLinkActive(link)
