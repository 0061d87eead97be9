import { LoaderCircle } from 'lucide-react'
import type { Bazaar } from '@/services/api/bazaars'
import { ToneBadge } from '@/ui/ToneBadge'

const CONVERTING_TEXT = 'Dönüştürülüyor (~2-5 dakika)'

/** The progress of an uploaded scan that is converted into a scene. */
export const SceneProcessingBadge = ({ bazaar }: { bazaar: Bazaar }) => (
  <span className="inline-flex flex-wrap gap-1">
    <Status bazaar={bazaar} />
    {bazaar.hasPendingSplatUpload && (
      <ToneBadge
        tone="pink"
        title="Yeni yüklenen .ply dönüştürülmek üzere arka planda bekliyor. Mevcut splat (varsa) yayına devam ediyor."
      >
        Beklemede
      </ToneBadge>
    )}
  </span>
)

function Status({ bazaar: { splatProcessingStatus, splatProcessingError } }: { bazaar: Bazaar }) {
  switch (splatProcessingStatus ?? 'none') {
    case 'none':
      return <span className="text-faint">—</span>
    case 'pending':
      return <ToneBadge tone="amber">Sırada bekliyor</ToneBadge>
    case 'processing':
      return (
        <ToneBadge tone="blue" title={CONVERTING_TEXT}>
          {/* Turns more slowly than other spinners, because the conversion takes minutes. */}
          <LoaderCircle size={14} aria-hidden className="shrink-0 animate-[spin_3s_linear_infinite]" />
          {CONVERTING_TEXT}
        </ToneBadge>
      )
    case 'ready':
      return <ToneBadge tone="green">Hazır</ToneBadge>
    default:
      return (
        <ToneBadge tone="red" title={splatProcessingError ?? undefined} wrap>
          {splatProcessingError ? `Başarısız: ${splatProcessingError}` : 'Başarısız'}
        </ToneBadge>
      )
  }
}
