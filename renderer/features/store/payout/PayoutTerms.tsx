/*
 * Shows the payout terms on demand and asks for their acceptance when the stored one doesn't match
 * the current version. The tick itself lives in the parent form and comes back through isAccepted
 * and onAccept; only whether the text is unfolded is kept here. needsTermsAcceptance picks between
 * the checkbox and the confirmation line, and accountFaults uses the same function, so the form
 * can't demand a tick that isn't on offer.
 */
import { useState } from 'react'
import type { PayoutAccount } from '@/services/api/marketplacePayout'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { formatTime } from '@/utils/dates'
import { needsTermsAcceptance } from './accountRules'

/**
 * Each text also serves as its React key in the list, so no two paragraphs may be identical.
 */
const PARAGRAPHS = [
  'Online kart ödemeleri platformun PayTR (lisanslı ödeme kuruluşu) pazaryeri hesabı üzerinden tahsil edilir. Satıcı işletmenizdir; platform aracı hizmet sağlayıcıdır.',
  "Size aktarılan tutar = sipariş tahsilatı − PayTR'nin o işlem için gerçekten kestiği ücret. Platform komisyon almaz.",
  "Tutar, sipariş teslim edildikten sonra bekleme süresi dolunca IBAN'ınıza aktarılır: e-ticarette cayma hakkı süresi (varsayılan 14 gün; teslim işaretlenmezse kargolamadan itibaren varsayılan 30 gün), restoranda varsayılan 1 gün. Ödeme günüyle aynı gün aktarım yapılamaz.",
  'Hesap sahibi ünvanı / ad soyad IBAN sahibiyle birebir aynı olmalıdır; uyuşmazlıkta banka aktarımı iade eder ve tutar yeniden gönderilene kadar bekler.',
  'IBAN, ünvan, vergi numarası veya hesap türü değişince hesap yeniden onaya düşer; onaylanana kadar aktarımlar durur, tutarlar bekletilir ve işletme sahibine e-posta gönderilir.',
  'İptal edilen siparişlerin tutarı size aktarılmaz. Aktarımdan sonra yapılan iadeler hesabınıza borç olarak yazılır ve sonraki aktarımlarınızdan otomatik düşülür.',
  'Kargo / teslimat ücreti ve süresi satıcıya aittir ve mağaza sayfanızda gösterilir.',
]

interface PayoutTermsProps {
  account?: PayoutAccount | null
  /**
   * Compared for equality with the accepted version, not for order: any difference asks for
   * acceptance again.
   */
  currentVersion?: string | null
  isAccepted: boolean
  /**
   * Shown only beside the checkbox. When acceptance isn't needed, accountFaults reports none for
   * it.
   */
  fault?: string
  onAccept: (isAccepted: boolean) => void
}

/** The platform's terms for collecting and paying out. Each new version must be accepted again. */
export function PayoutTerms({ account, currentVersion, isAccepted, fault, onAccept }: PayoutTermsProps) {
  // Starts folded. The button in the heading toggles the text, while the "okudum" button inside
  // the checkbox label only opens it, so a second click there doesn't hide the terms again.
  const [isOpen, setOpen] = useState(false)
  // Set while acceptance is still needed, it means that an older version was accepted, and the
  // amber line names that version. Without it this is a first acceptance and the line is left out.
  const accepted = account?.termsAcceptedVersion
  // A missing date gives an empty string instead of a placeholder, and being falsy it makes the
  // brackets around the date disappear too.
  const acceptedAt = formatTime(account?.termsAcceptedAt, 'dd.MM.yyyy', { missing: '' })
  return (
    <section className="rounded-md border border-line p-4 cw-sm:col-span-2">
      <Button look="quiet" size="sm" aria-expanded={isOpen} className="-ml-3" onClick={() => setOpen(!isOpen)}>
        Pazaryeri Ödeme Hizmeti Koşulları (sürüm {currentVersion})
      </Button>
      {isOpen && (
        <ul className="my-2 list-disc space-y-1 pl-5 text-muted text-sm">
          {PARAGRAPHS.map(text => (
            <li key={text}>{text}</li>
          ))}
        </ul>
      )}
      {needsTermsAcceptance(account, currentVersion) ? (
        <>
          <Checkbox checked={isAccepted} onChange={event => onAccept(event.target.checked)}>
            Pazaryeri ödeme hizmeti koşullarını (sürüm {currentVersion}){' '}
            <button type="button" className="text-accent-ink underline" onClick={() => setOpen(true)}>
              okudum
            </button>{' '}
            ve kabul ediyorum.
          </Checkbox>
          {accepted && (
            <p className="mt-1 text-amber-ink text-sm">
              Koşullar güncellendi (onayladığınız sürüm: {accepted}); yeniden onay gerekiyor.
            </p>
          )}
          {fault && <p className="mt-1 text-red-ink text-xs">{fault}</p>}
        </>
      ) : (
        <p className="text-muted text-sm">
          Sürüm {accepted} onaylandı{acceptedAt && ` (${acceptedAt})`}.
        </p>
      )}
    </section>
  )
}
