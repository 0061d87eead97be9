/*
 * Lets an owner try out an appearance and background for the mode screens and then save them.
 * Choices go to the theme module as a preview, come back through its hook as the current theme,
 * and are compared with the saved theme to decide which buttons work. Saving sends the choice
 * through a single-flight guard, and the preview is dropped once that succeeds. Closing the panel
 * unmounts the chooser, which drops an unsaved preview too.
 */
import { type LucideIcon, Moon, Palette, Sun, X } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useIsOwner } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { useIsTabActive } from '@/ui/TabActive'
import { useEscapeKey } from '@/ui/useEscapeKey'
import { useSingleFlight } from '@/ui/useSingleFlight'
import {
  checkModeContrast,
  clearModeThemePreview,
  defaultModeBackground,
  MODE_APPEARANCES,
  type ModeAppearance,
  type ModeTheme,
  pickerColor,
  previewModeTheme,
  resolveModeTheme,
  useModeBackground,
  useSavedModeTheme,
} from './theme'
import { saveModeTheme } from './themeSync'

/** Lets the owner choose the colours of the mode screens: seen at once, kept only when saved. */
export function ModeThemePanel() {
  const isOwner = useIsOwner()
  const [isOpen, setOpen] = useState(false)
  const opener = useRef<HTMLButtonElement>(null)
  // The focused control disappears together with the panel, so focus goes back to the opener.
  // Otherwise keyboard users would lose their place.
  const close = () => {
    setOpen(false)
    opener.current?.focus()
  }
  // The hook stands first in the condition so that it runs on every render; after isOpen it would
  // be skipped while the panel is closed, which breaks React's rule of hooks. The early return for
  // other users comes below for the same reason. Escape is ignored while this tab is in the
  // background.
  useEscapeKey(useIsTabActive() && isOpen, close)
  if (!isOwner) return null
  return (
    <div className="relative">
      <Button
        ref={opener}
        look="secondary"
        title="Mod teması (görünüm + arka plan)"
        aria-label="Mod teması: tema görünümü ve arka plan rengi"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <Palette className="size-4" aria-hidden />
      </Button>
      {isOpen && <ThemeChoice onClose={close} />}
    </div>
  )
}

function ThemeChoice({ onClose }: { onClose: () => void }) {
  // The theme as it shows now, preview included. The saved one is resolved separately below, so
  // the two can differ until a save.
  const theme = useModeBackground()
  const saved = useSavedModeTheme()
  const savedTheme = resolveModeTheme(saved)
  const { busy: isSaving, run } = useSingleFlight()
  const [error, setError] = useState<string>()
  // The effect returns the function without calling it, so it runs as cleanup on unmount. That
  // covers each way of closing: the X, Escape and the opener.
  useEffect(() => clearModeThemePreview, [])

  const isChanged = theme.background !== savedTheme.background || theme.appearance !== savedTheme.appearance
  // Having no stored colour matters here: a saved colour that happens to equal the default still
  // counts as a choice that can be reset.
  const isDefault = !isChanged && !saved.color && savedTheme.appearance === 'dark'
  // A warning alone still allows saving. Only blocked disables the save button.
  const { warning, blocked } = checkModeContrast(theme.background, theme.appearance)

  const chooseAppearance = (appearance: ModeAppearance) => {
    setError(undefined)
    // Going back to the saved appearance drops the whole preview, so the saved colour returns as
    // well, and a colour tried in between is lost.
    if (appearance === savedTheme.appearance) return clearModeThemePreview()
    // A preset belongs to its appearance, so when the background is one of the current presets,
    // the switch takes the new appearance's default colour. A freely picked colour isn't in that
    // list, and only the appearance is passed on. The test uses the presets of the appearance
    // being left, so it must come before the preview changes.
    const isPreset = Object.values(MODE_APPEARANCES[theme.appearance].presets).includes(theme.background)
    previewModeTheme(isPreset ? { appearance, color: defaultModeBackground(appearance) } : { appearance })
  }
  // Null asks for the default theme instead of a chosen one. Both buttons share this path, and run
  // keeps a second save from starting while one is under way.
  const save = (choice: ModeTheme | null) =>
    run(async () => {
      setError(undefined)
      const failure = await saveModeTheme(choice)
      // An undefined result means success and also leaves the error line empty.
      setError(failure)
      // After a failure the choice stays, so that it can be saved again.
      if (!failure) clearModeThemePreview()
    })

  const { presets, presetsTitle } = MODE_APPEARANCES[theme.appearance]
  return (
    <section
      aria-label="Mod Teması"
      className="absolute top-full right-0 z-50 mt-2 flex w-80 flex-col gap-3 rounded-lg border border-line-strong bg-raised p-4 text-sm shadow-raised"
    >
      <div className="flex items-center justify-between">
        <h2 className="font-semibold text-base">Mod Teması</h2>
        <IconButton icon={X} title="Kapat" label="Mod temasını kapat" onClick={onClose} />
      </div>
      <p className="text-muted text-xs">
        Seçtiğiniz görünüm ve renk işletmenizin TÜM mod ekranlarında ve TÜM cihazlarında geçerli olur. Seçim anında
        önizlenir; kalıcı olması için "Kaydet" düğmesine basın.
      </p>

      <div>
        <p className="mb-1 font-medium">Görünüm</p>
        <div role="radiogroup" aria-label="Tema görünümü" className="grid grid-cols-2 gap-2">
          <AppearanceChoice value="dark" icon={Moon} theme={theme} onChoose={chooseAppearance} />
          <AppearanceChoice value="light" icon={Sun} theme={theme} onChoose={chooseAppearance} />
        </div>
      </div>

      <div>
        <h3 className="mb-1 font-medium">{presetsTitle}</h3>
        <div className="grid grid-cols-5 gap-2">
          {Object.entries(presets).map(([label, color]) => (
            <button
              key={color}
              type="button"
              title={`${label} ${color.toUpperCase()}`}
              aria-label={`${label} ${color.toUpperCase()}`}
              aria-pressed={color === theme.background}
              className="h-9 rounded-md border border-line-strong aria-pressed:outline-2 aria-pressed:outline-focus aria-pressed:outline-offset-1"
              style={{ background: color }}
              onClick={() => previewModeTheme({ color })}
            />
          ))}
        </div>
      </div>

      <label className="flex items-center gap-3">
        <span className="font-medium">Serbest renk</span>
        <input
          type="color"
          className="h-9 w-12 rounded-md border border-line-strong"
          value={pickerColor(theme)}
          onChange={event => previewModeTheme({ color: event.target.value })}
        />
        <span className="min-w-0 flex-1 truncate text-muted">{theme.background}</span>
      </label>

      {warning && (
        <p role="alert" className={blocked ? 'font-semibold text-red-ink' : 'text-amber-ink'}>
          {warning}
        </p>
      )}
      {error && <p className="text-red-ink">{error}</p>}

      <div className="flex gap-2">
        <Button
          size="sm"
          busy={isSaving && 'Kaydediliyor…'}
          disabled={!isChanged || blocked}
          onClick={() => save(theme)}
        >
          Kaydet
        </Button>
        <Button
          size="sm"
          look="secondary"
          title="Varsayılana dön"
          disabled={isDefault || isSaving}
          onClick={() => save(null)}
        >
          Varsayılana dön
        </Button>
      </div>
    </section>
  )
}

interface AppearanceChoiceProps {
  /**
   * The appearance this radio stands for. It is checked by comparison with the current theme, so a
   * dropped preview moves the selection back without further code.
   */
  value: ModeAppearance
  icon: LucideIcon
  theme: ModeTheme
  onChoose: (appearance: ModeAppearance) => void
}

const AppearanceChoice = ({ value, icon: Icon, theme, onChoose }: AppearanceChoiceProps) => (
  <label className="flex min-h-9 cursor-pointer items-center justify-center gap-2 rounded-md border border-line-strong has-checked:bg-accent has-checked:text-on-accent has-focus-visible:outline-2 has-focus-visible:outline-focus has-focus-visible:outline-offset-2">
    <input
      type="radio"
      name="mode-appearance"
      className="sr-only"
      checked={theme.appearance === value}
      onChange={() => onChoose(value)}
    />
    <Icon className="size-4" aria-hidden />
    {MODE_APPEARANCES[value].label}
  </label>
)
