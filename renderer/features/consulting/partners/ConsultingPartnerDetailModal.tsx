/*
 * Shows a partner's details in a read-only dialog: contact data, totals over its cases and a list
 * of recent ones. The outer component loads the partner by id and leaves waiting and errors to
 * `QueryView`; `Partner` is rendered only with loaded data, so it needs no checks for a missing
 * record. The totals are in lira, while each recent case shows its fee in its own currency.
 */
import { useQuery } from '@tanstack/react-query'
import { Globe, type LucideIcon, Mail, Phone } from 'lucide-react'
import type { ReactNode } from 'react'
import { type ConsultingPartner, consultingPartnerQuery } from '@/services/api/consulting'
import { Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { safeHttpUrl } from '@/utils/webLinks'

export function ConsultingPartnerDetailModal({ id, onClose }: { id: string; onClose: () => void }) {
  // This is the query, not the record. The record arrives as `detail` below.
  const partner = useQuery(consultingPartnerQuery(id))
  return (
    <Modal title="Partner Detayı" size="2xl" onClose={onClose}>
      <QueryView query={partner} errorText="Partner yüklenemedi">
        {detail => <Partner partner={detail} />}
      </QueryView>
    </Modal>
  )
}

/**
 * The prop is renamed to `Icon` because JSX takes a tag in lower case for an HTML element and not
 * for a component.
 */
const Contact = ({ icon: Icon, children }: { icon: LucideIcon; children: ReactNode }) => (
  <span className="inline-flex items-center gap-1 wrap-anywhere">
    <Icon size={14} aria-hidden className="shrink-0" /> {children}
  </span>
)

/**
 * Optional parts are left out when empty. The "Pasif" badge needs `isActive` to be exactly false,
 * so a partner for which the server sends no value isn't marked as passive.
 */
function Partner({ partner }: { partner: ConsultingPartner }) {
  // The default covers a list that is left out, so the length check and the `map` below can rely
  // on an array.
  const { phone, email, website, recentCases = [] } = partner
  // The website is free text from the partner form. Only an address that `safeHttpUrl` accepts
  // becomes a link; any other is still shown, but as plain faint text.
  const link = safeHttpUrl(website)
  // The server sums only cases in lira. A sum of 0 despite cases may be due to other currencies, so "-" is shown.
  const lira = (sum?: number) => (sum || !partner.caseCount ? formatMoney(sum) : '-')
  // With 3 cases and a sum of 0, `lira` gives "-"; with no cases the same 0 is formatted as money,
  // because there it is a true total. A sum other than 0 is always formatted, even if some cases
  // in other currencies aren't part of it. The labels also serve as React keys, so they must
  // differ from each other.
  const figures = [
    ['Toplam Dosya', partner.caseCount ?? 0],
    ['Aktif Dosya', partner.activeCaseCount ?? 0],
    ['Toplam Bedel', lira(partner.totalAgreedFee)],
    ['Tahmini Komisyon', lira(partner.estimatedCommission)],
  ] as const
  // In the figures, `flex-col-reverse` shows the value above its label, while the markup keeps the
  // label first, as a description list requires.
  return (
    <div className="space-y-4">
      <div>
        <h3 className="flex flex-wrap items-center gap-2 font-semibold text-lg">
          {partner.name}
          <ToneBadge tone="blue">{partner.partnerTypeName}</ToneBadge>
          {partner.isActive === false && <ToneBadge tone="gray">Pasif</ToneBadge>}
        </h3>
        <p className="text-muted">{joined(' • ', partner.contactPerson, partner.city, partner.country) || '-'}</p>
        <p className="mt-2 flex flex-wrap gap-x-4 gap-y-1 text-sm">
          {phone && <Contact icon={Phone}>{phone}</Contact>}
          {email && <Contact icon={Mail}>{email}</Contact>}
          {website && (
            <Contact icon={Globe}>
              {link ? (
                <a href={link} target="_blank" rel="noopener noreferrer" className="text-accent-ink underline">
                  {website}
                </a>
              ) : (
                <span className="text-faint">{website}</span>
              )}
            </Contact>
          )}
        </p>
        {partner.address && <p className="mt-2 whitespace-pre-line">{partner.address}</p>}
        {partner.notes && <p className="mt-2 whitespace-pre-line text-muted">{partner.notes}</p>}
      </div>
      <dl className="grid grid-cols-2 gap-3">
        {figures.map(([label, value]) => (
          <div key={label} className="flex flex-col-reverse rounded-md border border-line p-3 text-center">
            <dt className="text-faint text-sm">{label}</dt>
            <dd className="font-bold text-lg tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
      <section>
        <h3 className="mb-2 font-semibold">Son Dosyalar</h3>
        {recentCases.length === 0 && <p className="text-faint">Bu partnere bağlı dosya yok</p>}
        <ul className="divide-y divide-line">
          {recentCases.map(row => (
            <li key={row.id} className="flex items-center gap-3 py-2">
              <div className="min-w-0 flex-1">
                <p className="truncate" title={`${row.caseNo} — ${row.title}`}>
                  {row.caseNo} — {row.title}
                </p>
                <p className="text-faint text-sm">
                  {row.customerName} • {formatIsoDateDotted(row.startDate)}
                </p>
              </div>
              <span className="tabular-nums">{formatMoney(row.agreedFee, { unit: row.currency })}</span>
              <ToneBadge tone="gray">{row.statusName}</ToneBadge>
            </li>
          ))}
        </ul>
      </section>
    </div>
  )
}
