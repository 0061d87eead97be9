import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { withSelectedOption } from '@/utils/lists'
import { RADIUS_MAX_PX } from '../storedTemplate'
import { ANIMATIONS, CATEGORY_CARD_STYLES, CUSTOM_TEMPLATE_FONTS, GRID_COLUMNS, SPACINGS } from '../templates'
import type { SectionProps } from './PaletteSection'
import { Slider } from './Slider'

interface FontsSectionProps extends SectionProps {
  /** The server's own, if it has any. */
  allowedFonts?: readonly string[] | null
}

export function FontsSection({ config: { fonts }, onChange, allowedFonts }: FontsSectionProps) {
  const offered = (allowedFonts?.length ? allowedFonts : CUSTOM_TEMPLATE_FONTS).map(font => ({
    value: font,
    label: font,
  }))
  return (
    <Panel title="Yazı Tipleri">
      <div className="grid gap-4 cw-md:grid-cols-2">
        <FormField label="Başlık fontu">
          <SelectInput
            options={withSelectedOption(offered, fonts.heading)}
            value={fonts.heading}
            onChange={event => onChange({ fonts: { ...fonts, heading: event.target.value } })}
          />
        </FormField>
        <FormField label="Gövde fontu">
          <SelectInput
            options={withSelectedOption(offered, fonts.body)}
            value={fonts.body}
            onChange={event => onChange({ fonts: { ...fonts, body: event.target.value } })}
          />
        </FormField>
      </div>
    </Panel>
  )
}

export function LayoutSection({ config: { layout, animation }, onChange }: SectionProps) {
  const change = (part: Partial<typeof layout>) => onChange({ layout: { ...layout, ...part } })
  return (
    <Panel title="Düzen">
      <div className="grid gap-4 cw-md:grid-cols-2">
        <ChoiceButtons
          label="Izgara sütun sayısı"
          options={GRID_COLUMNS}
          value={layout.gridColumns}
          onChange={gridColumns => change({ gridColumns })}
        />
        <ChoiceButtons
          label="Kategori kart stili"
          options={CATEGORY_CARD_STYLES}
          value={layout.categoryCardStyle}
          onChange={categoryCardStyle => change({ categoryCardStyle })}
        />
        <ChoiceButtons
          label="Boşluk yoğunluğu"
          options={SPACINGS}
          value={layout.spacing}
          onChange={spacing => change({ spacing })}
        />
        <Slider
          label={`Köşe yuvarlaklığı: ${layout.radius}px`}
          max={RADIUS_MAX_PX}
          step={1}
          value={layout.radius}
          onChange={radius => change({ radius })}
        />
        <FormField label="Animasyon">
          <SelectInput
            options={ANIMATIONS}
            value={animation}
            onChange={event => {
              const chosen = ANIMATIONS.find(({ value }) => value === event.target.value)
              if (chosen) onChange({ animation: chosen.value })
            }}
          />
        </FormField>
      </div>
    </Panel>
  )
}
