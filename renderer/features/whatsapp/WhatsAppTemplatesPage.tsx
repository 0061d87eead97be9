/*
 * Lists the business's message templates, pulls them anew from Meta on request and opens the
 * dialog for a new one. The table reads from the templates query. A sync doesn't refetch that
 * query but writes the server's reply straight into its cache entry, and the table follows from
 * there. Columns and badge colours are constants outside the component, so they keep their
 * identity between renders.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { LayoutTemplate, Plus, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { type WhatsAppTemplate, whatsAppApi, whatsAppTemplatesQuery } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { WhatsAppTemplateStatus as Status } from '@/services/enums/whatsapp'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { countTemplateVariables } from './sending/templateText'
import { NewWhatsAppTemplateDialog } from './templates/NewWhatsAppTemplateDialog'

/** The messages that Meta lets the business send at any time. */
export default function WhatsAppTemplatesPage() {
  const client = useQueryClient()
  // The dialog is mounted only while this is true, so each opening starts with fresh state.
  const [isCreating, setCreating] = useState(false)
  const templates = useQuery(whatsAppTemplatesQuery())
  // A write without input, which is why the button runs it with undefined. While it is pending the
  // button keeps its wording and only turns busy.
  const sync = useWrite({
    send: () => whatsAppApi.syncTemplates(),
    changes: [],
    done: 'Şablonlar Meta ile senkronlandı',
    failed: 'Şablonlar senkronlanamadı',
    errorText: whatsAppErrorText,
    // The reply replaces the whole cached list, so a template that is missing from it leaves the
    // table. An absent reply becomes an empty list: setQueryData ignores undefined, and the old
    // rows would stay.
    onDone: synced => client.setQueryData(whatsAppTemplatesQuery().queryKey, synced ?? []),
  })
  return (
    <>
      <PageHeader
        title="WhatsApp Şablonları"
        subtitle="24 saatlik pencere kapalıyken yalnızca Meta onaylı şablonlar gönderilebilir"
      >
        <Button
          look="secondary"
          icon={RefreshCw}
          busy={sync.isPending && "Meta'dan Senkronla"}
          onClick={() => sync.run(undefined)}
        >
          Meta'dan Senkronla
        </Button>
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Şablon
        </Button>
      </PageHeader>
      <QueryView
        query={templates}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText={whatsAppErrorText(templates.error, 'Şablonlar yüklenemedi')}
        empty={
          <EmptyState
            icon={LayoutTemplate}
            title="Henüz şablon yok"
            description={`Meta hesabınızda tanımlı şablonları "Meta'dan Senkronla" ile çekebilir veya yeni şablon oluşturabilirsiniz.`}
          />
        }
      >
        {rows => <DataTable label="WhatsApp Şablonları" rows={rows} columns={COLUMNS} />}
      </QueryView>
      {isCreating && <NewWhatsAppTemplateDialog onClose={() => setCreating(false)} />}
    </>
  )
}

/**
 * Partial on purpose: a status without an entry gets a gray badge in the status column. A new
 * status therefore still shows, under the name that comes with its row.
 */
const TONES: Partial<Record<Status, BadgeTone>> = {
  [Status.Pending]: 'amber',
  [Status.Approved]: 'green',
  [Status.Rejected]: 'red',
}

/**
 * The order here is the order of the columns. The variable count isn't a field of the row but is
 * counted from the body text on display, and it is made a string for the cell.
 */
const COLUMNS: Column<WhatsAppTemplate>[] = [
  {
    header: 'Şablon',
    // The rejection reason needs both a rejected status and a text, so a reason that is still
    // present under another status isn't shown. The body keeps its line breaks through
    // whitespace-pre-line, as the customer's message would lose its layout otherwise.
    cell: ({ name, headerText, bodyText, footerText, status, rejectionReason }) => (
      <div className="max-w-160 wrap-anywhere">
        <strong className="font-semibold">{name}</strong>
        {headerText && <p className="text-muted text-sm">Başlık: {headerText}</p>}
        <p className="whitespace-pre-line">{bodyText}</p>
        {footerText && <p className="text-muted text-sm">Alt bilgi: {footerText}</p>}
        {status === Status.Rejected && rejectionReason && (
          <p className="text-red-ink text-sm">Red nedeni: {rejectionReason}</p>
        )}
      </div>
    ),
  },
  { header: 'Dil', from: 'lg', cell: ({ language }) => language },
  { header: 'Kategori', from: 'lg', cell: ({ category }) => category },
  { header: 'Değişken', from: 'lg', cell: ({ bodyText }) => String(countTemplateVariables(bodyText)) },
  {
    header: 'Durum',
    // The wording comes from the row and only the colour from the table above, so the two can be
    // changed apart from each other.
    cell: ({ status, statusName }) => (
      <ToneBadge tone={TONES[status] ?? 'gray'} title={statusName}>
        {statusName}
      </ToneBadge>
    ),
  },
  { header: 'Son Senkron', from: 'lg', cell: ({ lastSyncedAt }) => formatTime(lastSyncedAt, 'dd.MM.yyyy HH:mm') },
]
