/*
 * Shows one invoice in a dialog with its parties, lines, totals, a cancellation request if there
 * is one and its e-invoice state. InvoiceDetail loads the record by id and Detail draws it once it
 * is there; Detail loads the request on its own. The invoice type decides whether a customer or a
 * supplier is shown. EInvoice either reports the state of the e-invoice or offers to issue one,
 * after a question.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { DocumentFacts } from '@/features/documentParts/DocumentFacts'
import { DocumentTotals, lineColumns } from '@/features/documentParts/documentTable'
import { cancellationRequestQuery, type Invoice, type InvoiceParty, invoiceQuery } from '@/services/api/invoices'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted, formatTurkeyDay } from '@/utils/days'
import { joined } from '@/utils/text'
import { InvoiceStatusBadge } from './badges'
import { canSendEInvoice, eInvoiceState, INVOICE_KINDS } from './invoiceRules'
import { RequestPanel } from './RequestPanel'
import { useSendEInvoice } from './useInvoiceWrites'

interface InvoiceDetailProps {
  invoiceId: string
  onClose: () => void
}

/**
 * Takes an id rather than a record, so the dialog shows what the query returns and not the row it
 * was opened from. The dialog frame is outside QueryView and can be closed while loading or after
 * an error.
 */
export function InvoiceDetail({ invoiceId, onClose }: InvoiceDetailProps) {
  const invoice = useQuery(invoiceQuery(invoiceId))
  return (
    <Modal title="Fatura Detayı" size="5xl" onClose={onClose}>
      <QueryView
        query={invoice}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Fatura detayları yüklenemedi."
      >
        {data => <Detail invoice={data} onClose={onClose} />}
      </QueryView>
    </Modal>
  )
}

/**
 * Gets a loaded invoice, so just its optional parts need a check here.
 */
function Detail({ invoice, onClose }: { invoice: Invoice; onClose: () => void }) {
  // Picks the second card and the tone of the type badge, and decides whether the "Kurumsal" badge
  // is possible.
  const { isSaleSide } = INVOICE_KINDS[invoice.invoiceType]
  // Runs apart from the invoice query: the rest is drawn without waiting, and RequestPanel appears
  // when there is data.
  const { data: request } = useQuery(cancellationRequestQuery(invoice.id))
  // A record without lines gives an empty table and the heading "Kalemler (0)".
  const lines = invoice.lines ?? []
  // The "Kurumsal" badge asks for `isIndividual === false`, so a customer for whom this isn't
  // known gets none. DocumentTotals takes three of the sums under other names, which are therefore
  // added beside the invoice's own.
  return (
    <div className="space-y-5">
      <p className="flex flex-wrap items-center gap-3">
        <strong className="text-lg">{invoice.invoiceNo}</strong>
        <span className="text-muted">{formatTurkeyDay(invoice.invoiceDate)}</span>
        <ToneBadge tone={isSaleSide ? 'blue' : 'purple'}>{invoice.invoiceTypeName}</ToneBadge>
        <InvoiceStatusBadge value={invoice.status} label={invoice.statusName} />
        {isSaleSide && invoice.customerInfo?.isIndividual === false && <ToneBadge tone="orange">Kurumsal</ToneBadge>}
      </p>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <PartyCard title="Profil Bilgileri" party={invoice.companyInfo} missing="Firma bilgisi bulunamadı" />
        {isSaleSide ? (
          <PartyCard title="Müşteri Bilgileri" party={invoice.customerInfo} missing="Müşteri bilgisi bulunamadı" />
        ) : (
          <PartyCard title="Tedarikçi Bilgileri" party={invoice.supplierInfo} missing="Tedarikçi bilgisi bulunamadı" />
        )}
      </div>
      <Facts invoice={invoice} />
      <section>
        <h3 className="mb-2 font-semibold">Kalemler ({lines.length})</h3>
        <DataTable label="Fatura kalemleri" rows={lines} columns={lineColumns()} />
      </section>
      <DocumentTotals
        totals={{
          ...invoice,
          totalDiscount: invoice.discountTotal,
          totalVat: invoice.vatTotal,
          totalAmount: invoice.grandTotal,
        }}
      />
      {request && <RequestPanel request={request} />}
      <DialogActions>
        <div className="mr-auto">
          <EInvoice invoice={invoice} />
        </div>
        <CloseButton onClose={onClose} />
      </DialogActions>
    </div>
  )
}

/** "Moda Caddesi No: 84, Kadıköy / İstanbul 34710 (DE)" */
function addressLine({ address, district, city, postalCode, countryCode }: InvoiceParty) {
  // Built from the inside out, as the separators differ: first "Moda Caddesi No: 84, Kadıköy",
  // then " / İstanbul", and last the postal code and the country after spaces.
  const street = joined(', ', address, district)
  const place = joined(' / ', street, city)
  // The home country isn't written out: TR or no code gives an empty text, DE gives "(DE)".
  const country = countryCode && countryCode !== 'TR' ? `(${countryCode})` : ''
  return joined(' ', place, postalCode, country)
}

interface PartyCardProps {
  title: string
  party: InvoiceParty | null | undefined
  /**
   * Stands in the card when there is no party.
   */
  missing: string
}

/**
 * The title stays even without a party, so the two cards keep their places side by side.
 */
const PartyCard = ({ title, party, missing }: PartyCardProps) => (
  <section className="rounded-md border border-line p-4">
    <h3 className="mb-2 font-semibold">{title}</h3>
    {party ? (
      <>
        <p className="font-medium">{party.name}</p>
        <dl className="mt-1 space-y-0.5 text-sm">
          <DocumentFacts
            facts={[
              ['Yetkili', party.contactPerson],
              ['Adres', addressLine(party)],
              ['Tel', party.phone],
              ['E-posta', party.email],
              ['VKN', joined(' - ', party.taxNumber, party.taxOffice)],
            ]}
          />
        </dl>
      </>
    ) : (
      <p className="text-faint">{missing}</p>
    )}
  </section>
)

/**
 * Lists those optional facts that have a value.
 */
function Facts({ invoice: { stockDocumentNo, dueDate, description } }: { invoice: Invoice }) {
  // `dueDate &&` keeps a missing date away from the formatter. The empty value then falls to the
  // filter like the others: with just a description, one of the three pairs is left.
  const facts = [
    ['Stok Fişi', stockDocumentNo],
    ['Vade Tarihi', dueDate && formatIsoDateDotted(dueDate)],
    ['Açıklama', description],
  ].filter(([, value]) => value)
  // Without this, an invoice with no such facts would show an empty box.
  if (facts.length === 0) return null
  return (
    <dl className="flex flex-wrap gap-x-8 gap-y-2 rounded-md bg-sunken px-4 py-3">
      {facts.map(([label, value]) => (
        <div key={label}>
          <dt className="text-faint text-sm">{label}</dt>
          <dd className="wrap-anywhere">{value}</dd>
        </div>
      ))}
    </dl>
  )
}

/** Sends the invoice to the tax administration, or shows its state there. */
function EInvoice({ invoice }: { invoice: Invoice }) {
  // The hooks stand before the early returns because React needs them in the same order at each
  // render, and this component can go from the button to the state badge while it is mounted.
  const [isAsking, setAsking] = useState(false)
  const send = useSendEInvoice()
  const sent = eInvoiceState(invoice)
  // A known state wins over the button, so an invoice that has one can't be sent from here.
  if (sent)
    return (
      <span className="inline-flex items-center gap-2">
        <ToneBadge tone={sent.tone}>
          {invoice.isEArchive ? 'e-Arsiv' : 'e-Fatura'}: {sent.label}
        </ToneBadge>
        {sent.number && <span className="text-muted text-sm">{sent.number}</span>}
      </span>
    )
  // No state to show and not fit to be sent: the left side of the footer stays empty.
  if (!canSendEInvoice(invoice)) return null
  return (
    <>
      <Button busy={send.isPending && 'Gonderiliyor...'} onClick={() => setAsking(true)}>
        e-Fatura Kes
      </Button>
      {isAsking && (
        <ConfirmDialog
          type="info"
          title="e-Fatura Kes"
          message="Bu fatura için e-Fatura kesilecektir. Devam etmek istiyor musunuz?"
          confirmText="Tamam"
          onConfirm={() => {
            // Closes the question first, so the busy text on the button behind it can be seen
            // during sending.
            setAsking(false)
            send.run(invoice.id)
          }}
          onClose={() => setAsking(false)}
        />
      )}
    </>
  )
}
