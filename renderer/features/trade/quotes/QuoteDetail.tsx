/*
 * Shows a quote in a dialog: its facts, lines and totals, and below them the buttons for what can
 * be done with it. The quote is read by id, and the buttons are built from the loaded record, so
 * they don't appear before it is there. Copying and status changes run at once through the writes
 * passed in, while editing, converting and deleting only hand the quote's id to the parent.
 */
import { useQuery } from '@tanstack/react-query'
import { DocumentTotals, lineColumns } from '@/features/documentParts/documentTable'
import { type Quote, quoteQuery } from '@/services/api/quotes'
import { QUOTE_STATUS_TRANSITIONS, QuoteStatus } from '@/services/enums/documents'
import { Button } from '@/ui/Button'
import { DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { formatIsoDateDotted } from '@/utils/days'
import type { QuoteActions } from './QuoteTable'
import { actionLook, QUOTE_KINDS, QuoteStatusBadge, STATUS_ACTION_LABELS } from './quoteRules'

interface QuoteDetailProps extends QuoteActions {
  quoteId: string
  onClose: () => void
}

/**
 * All props but the id stay together in actions, onClose included, and are passed on to the
 * buttons as they are.
 */
export function QuoteDetail({ quoteId, ...actions }: QuoteDetailProps) {
  const quote = useQuery(quoteQuery(quoteId))
  return (
    <Modal
      title={quote.data?.quoteNo ?? 'Teklif'}
      subtitle={quote.data?.quoteTypeName ?? undefined}
      size="5xl"
      onClose={actions.onClose}
    >
      <QueryView
        query={quote}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Teklif bilgileri yüklenemedi."
      >
        {data => (
          <div className="space-y-5">
            <Facts quote={data} />
            <section>
              <h3 className="mb-2 font-semibold">Kalemler</h3>
              <DataTable
                label="Teklif kalemleri"
                rows={data.lines ?? []}
                columns={lineColumns({
                  unitPrice: 'B. Fiyat',
                  discount: 'İsk. %',
                  vat: 'KDV %',
                  eur: 'EUR Fiyat',
                  usd: 'USD Fiyat',
                })}
              />
            </section>
            <DocumentTotals totals={data} />
            <Actions quote={data} {...actions} />
          </div>
        )}
      </QueryView>
    </Modal>
  )
}

function Facts({ quote }: { quote: Quote }) {
  // Pairs without a value are dropped, label and all: a quote with no reference number shows no
  // "Referans No". The party stays in any case, since its last fallback is "-".
  const facts = [
    ['Teklif Tarihi', formatIsoDateDotted(quote.quoteDate)],
    ['Geçerlilik Tarihi', formatIsoDateDotted(quote.validUntil)],
    [QUOTE_KINDS[quote.quoteType].party, quote.customerName || quote.supplierName || '-'],
    ['Referans No', quote.referenceNo],
    ['Açıklama', quote.description],
    ['Dönüştürülen Belge', quote.convertedStockDocumentNo],
  ].filter(([, value]) => value)
  return (
    <div className="flex flex-wrap items-start gap-x-8 gap-y-3">
      <QuoteStatusBadge value={quote.status} label={quote.statusName} />
      {facts.map(([label, value]) => (
        <dl key={label}>
          <dt className="text-faint text-sm">{label}</dt>
          <dd className="wrap-anywhere">{value}</dd>
        </dl>
      ))}
    </div>
  )
}

/**
 * The loaded quote takes the place of the id, as the choice of buttons depends on its flags and
 * status.
 */
type ActionsProps = Omit<QuoteDetailProps, 'quoteId'> & { quote: Quote }

/**
 * Each status that can follow the current one gets a button, and a status without an entry in the
 * transitions gets none. They are all disabled while one change is running, so two changes can't
 * overlap. "Sil" depends on the status alone: a quote that can't be edited still offers it unless
 * it was converted.
 */
const Actions = ({ quote, writes, onEdit, onConvert, onDelete, onClose }: ActionsProps) => (
  <DialogActions>
    {!quote.canEdit && (
      <p className="mr-auto max-w-sm text-faint text-sm">
        Bu teklif düzenlenemez. Revize etmek için kopyalayıp yeni taslak üzerinde çalışın.
      </p>
    )}
    {quote.canEdit && (
      <Button look="secondary" onClick={() => onEdit(quote.id)}>
        Düzenle
      </Button>
    )}
    <Button
      look="secondary"
      busy={writes.copy.isPending && 'Kopyalanıyor...'}
      onClick={() => writes.copy.run(quote.id)}
    >
      Kopyala
    </Button>
    {quote.canConvert && <Button onClick={() => onConvert(quote.id)}>Siparişe Dönüştür</Button>}
    {(QUOTE_STATUS_TRANSITIONS[quote.status] ?? []).map(status => (
      <Button
        key={status}
        look={actionLook(status)}
        disabled={writes.changeStatus.isPending}
        onClick={() => writes.changeStatus.run({ id: quote.id, status })}
      >
        {STATUS_ACTION_LABELS[status]}
      </Button>
    ))}
    {quote.status !== QuoteStatus.Converted && (
      <Button look="secondary" onClick={() => onDelete(quote.id)}>
        Sil
      </Button>
    )}
    <CloseButton onClose={onClose} />
  </DialogActions>
)
