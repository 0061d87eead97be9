/*
 * Sets the colours of the design, either all at once from a preset or one by one. A preset
 * replaces the complete palette with a copy of its own, so colours picked before are gone; a
 * single field copies the current palette and replaces one entry. Colours enter the draft as they
 * are typed, even while they are incomplete.
 */
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { TextInput } from '@/ui/TextInput'
import { isHexColor } from '@/utils/colors'
import {
  CUSTOM_TEMPLATE_PALETTE_LABELS,
  CUSTOM_TEMPLATE_PALETTE_PRESETS,
  type CustomTemplatePalettePreset,
} from '../templates'
import type { SectionProps } from './useTemplateDraft'

interface PaletteSectionProps extends SectionProps {
  /** Without presets from the server, `CUSTOM_TEMPLATE_PALETTE_PRESETS` are offered. */
  presets?: readonly CustomTemplatePalettePreset[] | null
}

/**
 * The colours that stand for a preset on its button. The button still applies its whole palette.
 */
const DOTS = ['bg', 'surface', 'accent', 'text'] as const

export function PaletteSection({ config, onChange, presets }: PaletteSectionProps) {
  // An empty list counts as missing, so there are presets to choose from either way. Their names
  // serve as React keys and must differ from each other.
  const offered = presets?.length ? presets : CUSTOM_TEMPLATE_PALETTE_PRESETS
  return (
    <Panel title="Renk Paleti">
      <div className="mb-4 flex flex-wrap gap-2">
        {offered.map(({ name, palette }) => (
          <button
            key={name}
            type="button"
            title={`${name} paletini uygula`}
            className="inline-flex min-h-10 items-center gap-2 rounded-md border border-line-strong px-3 hover:bg-sunken"
            onClick={() => onChange({ palette: { ...palette } })}
          >
            <span className="flex" aria-hidden>
              {DOTS.map(field => (
                <span
                  key={field}
                  className="-ml-1 size-4 rounded-full border border-line-strong first:ml-0"
                  style={{ background: palette[field] }}
                />
              ))}
            </span>
            {name}
          </button>
        ))}
      </div>
      <div className="grid gap-4 cw-md:grid-cols-2 cw-xl:grid-cols-3">
        {CUSTOM_TEMPLATE_PALETTE_LABELS.map(([field, label]) => (
          <ColorField
            key={field}
            label={label}
            color={config.palette[field]}
            onChange={color => onChange({ palette: { ...config.palette, [field]: color } })}
          />
        ))}
      </div>
    </Panel>
  )
}

interface ColorFieldProps {
  label: string
  /**
   * The text as typed, which needn't be a valid colour yet.
   */
  color: string
  onChange: (color: string) => void
}

/** The browser's colour picker only takes colours of six digits. */
const pickerColor = (color: string) => (isHexColor(color) ? color.replace(/^#(.)(.)(.)$/, '#$1$1$2$2$3$3') : '#000000')

/**
 * Two inputs share one value. A short colour such as #1af reaches the picker as #11aaff, while the
 * text box keeps #1af. Text that isn't a colour, such as a half-typed one, is marked as an error
 * and shows black in the picker; that black is only a display value and never enters the draft
 * unless someone picks it.
 */
const ColorField = ({ label, color, onChange }: ColorFieldProps) => (
  <FormField label={label}>
    <div className="flex gap-2">
      <input
        type="color"
        aria-label={`${label}: renk seç`}
        className="h-10 w-12 shrink-0 rounded-md border border-line-strong"
        value={pickerColor(color)}
        onChange={event => onChange(event.target.value)}
      />
      <TextInput
        className="font-mono"
        placeholder="#000000"
        error={!isHexColor(color)}
        value={color}
        onChange={event => onChange(event.target.value)}
      />
    </div>
  </FormField>
)
