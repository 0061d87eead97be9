/*
 * Decides whether a modal should offer the light theme, and carries out the user's answer.
 * LightThemeSuggestion combines the owner check, the current appearance, the dismissal stored on
 * the tenant and a closed flag kept for the session. Suggestion runs the chosen action and reports
 * back through onClose, which sets that flag. The preview paints its background from the same
 * LIGHT constant that is saved, so the sample and the saved background can't drift apart.
 */
import { Palette } from 'lucide-react'
import { useState } from 'react'
import { keptForSession } from '@/services/keptForSession'
import { useAuthStore, useIsOwner } from '@/services/session'
import { defaultModeBackground, useModeBackground } from '@/shell/modes/theme'
import { dismissModeThemeHint, saveModeTheme } from '@/shell/modes/themeSync'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { Modal } from '@/ui/Modal'
import { useIsTabActive } from '@/ui/TabActive'

/** Whether the suggestion was closed since the user signed in. */
const closedHint = keptForSession(() => ({ isClosed: false }))

/** Suggests the light theme to an owner who uses a dark one, until the suggestion is dismissed for good. */
export function LightThemeSuggestion() {
  const isDismissed = useAuthStore(({ tenant }) => tenant?.modeThemeHintDismissed === true)
  const { appearance } = useModeBackground()
  // The session flag is read once, as the initial state, so a later mount starts out closed. The
  // state is needed besides the flag because changing the flag alone renders nothing again, and
  // the flag is needed because the state is lost on unmount.
  const [isClosed, setClosed] = useState(() => closedHint().isClosed)
  // useIsOwner stands first so that the hook runs on every render. Behind `appearance === 'dark'
  // &&` it would be skipped in the light theme, which breaks React's order of hooks.
  const isOffered = useIsOwner() && appearance === 'dark' && !isDismissed && !isClosed
  const close = () => {
    closedHint().isClosed = true
    setClosed(true)
  }
  // The hook comes first here for the same reason. While the tab is hidden the modal is unmounted,
  // so its error text is gone when the tab comes back.
  return useIsTabActive() && isOffered && <Suggestion onClose={close} />
}

const LIGHT = { appearance: 'light', background: defaultModeBackground('light') } as const

function Suggestion({ onClose }: { onClose: () => void }) {
  const [isBusy, setBusy] = useState(false)
  const [failure, setFailure] = useState<string>()
  // A step reports by its result: undefined means success and closes the modal, while a text is
  // shown in the modal, which stays open for another try. The previous failure is cleared first,
  // so an old message doesn't stand beside a running attempt.
  const run = async (step: () => Promise<string | undefined>) => {
    setBusy(true)
    setFailure(undefined)
    const refusal = await step()
    setBusy(false)
    if (refusal) setFailure(refusal)
    else onClose()
  }
  const dismiss = async () =>
    (await dismissModeThemeHint()) ? undefined : 'Öneri kalıcı olarak kapatılamadı. Lütfen tekrar deneyin.'
  // The hint is dismissed only after the theme was saved; after a refused save the suggestion has
  // to remain available. Only the refusal of the save is returned, so run closes the modal even if
  // the dismissal failed.
  const takeLight = async () => {
    const refusal = await saveModeTheme(LIGHT)
    // In the light theme the suggestion isn't shown anyway, so a failure here doesn't matter.
    if (!refusal) await dismissModeThemeHint()
    return refusal
  }
  return (
    <Modal title="Yeni: Açık Tema" isUnasked isLocked={isBusy} onClose={onClose}>
      <p>
        Artık açık tema da kullanabilirsiniz. Mevcut tema ayarınız olduğu gibi korunur; dilerseniz aşağıdaki düğmeyle
        açık temaya geçebilirsiniz. Görünümü istediğiniz zaman sağ üstteki palet düğmesinden değiştirebilirsiniz.
      </p>
      <LightThemePreview />
      <p className="my-3 text-center text-faint text-sm">
        Açık tema örneği. Seçim işletmenizin TÜM cihazlarında geçerli olur.
      </p>
      {failure && <ErrorState variant="inline" message={failure} />}
      <Button icon={Palette} className="mt-3 w-full" busy={isBusy && '...'} onClick={() => run(takeLight)}>
        Açık Temaya Geç
      </Button>
      <div className="mt-3 grid grid-cols-2 gap-3">
        <Button look="secondary" disabled={isBusy} onClick={onClose}>
          Kapat
        </Button>
        <Button look="secondary" disabled={isBusy} onClick={() => run(dismiss)}>
          Bir Daha Gösterme
        </Button>
      </div>
    </Modal>
  )
}

const Bar = ({ className }: { className: string }) => (
  <span className={`block h-2 rounded-full bg-ink/10 ${className}`} />
)

const Tile = ({ label, value }: { label: string; value: string }) => (
  <div className="rounded-sm border border-line bg-surface p-2">
    <p className="text-faint">{label}</p>
    <p className="font-semibold">{value}</p>
  </div>
)

const LightThemePreview = () => (
  <div
    aria-hidden
    data-appearance="light"
    className="mt-4 select-none space-y-2 rounded-md border border-line p-3 text-ink text-xs"
    style={{ background: LIGHT.background }}
  >
    <div className="flex items-center gap-2">
      <span className="size-6 rounded-sm bg-accent-soft" />
      <span className="flex-1">
        <span className="block font-semibold">Restoran</span>
        <span className="text-faint">Hoş geldiniz</span>
      </span>
      <Bar className="w-10" />
      <Bar className="w-10" />
    </div>
    <div className="grid grid-cols-[4rem_1fr] gap-2">
      <div className="space-y-2 rounded-sm border border-line bg-surface p-2">
        <Bar className="w-full" />
        <Bar className="w-full" />
        <Bar className="w-full" />
        <Bar className="w-full" />
      </div>
      <div className="space-y-2">
        <div className="grid grid-cols-2 gap-2">
          <Tile label="Bugünkü Ciro" value="4.250 TL" />
          <Tile label="Açık Masa" value="7" />
        </div>
        <div className="flex items-center gap-2 rounded-sm border border-line bg-surface p-2">
          <span className="flex-1">Masa 4 — Sipariş</span>
          <Bar className="w-8" />
          <span className="h-3 w-8 rounded-full bg-green/20" />
        </div>
      </div>
    </div>
  </div>
)
