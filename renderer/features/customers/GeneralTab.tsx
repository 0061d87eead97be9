/*
 * Shows a customer's contact data as tiles and the remaining details in up to two cards. Optional
 * values are left out when empty, and a card appears only if it has something to show. The phone
 * tile is the exception: it stays, with empty text if there is no number.
 */
import type { Customer } from '@/services/api/customers'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { toTrDateString } from '@/utils/dates'
import { formatIsoDateDotted } from '@/utils/days'

export function GeneralTab({ customer }: { customer: Customer }) {
  // A customer without this flag counts as a person, so the company card stays hidden unless the
  // flag is explicitly false.
  const { isIndividual = true, companyName, taxNumber, taxOffice, tckn, notes, referralSource } = customer
  // Must name the same conditions as the rows in the second card, or an empty frame would appear.
  // For a company with a stored `tckn` but no notes or source, it is false.
  const hasRows = Boolean((isIndividual && tckn) || notes || referralSource)
  return (
    <div className="space-y-4">
      <div className="grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">
        <Tile label="Telefon" value={customer.phone ?? ''} />
        {customer.email && <Tile label="E-posta" value={customer.email} />}
        {customer.birthDate && <Tile label="Doğum Tarihi" value={formatIsoDateDotted(customer.birthDate)} />}
        {customer.lastVisitDate && <Tile label="Son Ziyaret" value={toTrDateString(customer.lastVisitDate)} />}
      </div>
      {!isIndividual && companyName && (
        <section className={CARD}>
          <h3 className="mb-1 font-semibold">Firma Bilgileri</h3>
          <KeyValueRow label="Firma Adı:" value={companyName} />
          {taxNumber && <KeyValueRow label="Vergi No:" value={taxNumber} />}
          {taxOffice && <KeyValueRow label="Vergi Dairesi:" value={taxOffice} />}
        </section>
      )}
      {hasRows && (
        <section className={CARD}>
          {isIndividual && tckn && <KeyValueRow label="TC Kimlik No:" value={tckn} />}
          {notes && <KeyValueRow label="Notlar:" value={<span className="whitespace-pre-line">{notes}</span>} />}
          {referralSource && <KeyValueRow label="Referans Kaynağı:" value={referralSource} />}
        </section>
      )}
    </div>
  )
}

/**
 * May stand below its first use, because it is read only when a component renders, after the
 * module has loaded.
 */
const CARD = 'rounded-lg border border-line bg-surface p-4'

/**
 * Long values are cut to one line; the title attribute keeps the full text within reach.
 */
const Tile = ({ label, value }: { label: string; value: string }) => (
  <div className={CARD}>
    <p className="text-faint text-sm">{label}</p>
    <p className="mt-1 truncate font-medium" title={value}>
      {value}
    </p>
  </div>
)
