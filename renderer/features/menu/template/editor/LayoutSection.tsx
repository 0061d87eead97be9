/*
 * Edits the grid, card style, spacing, corner radius and animation of the design. All but the
 * animation are fields of `layout`, so they pass through `change`, which copies the other layout
 * fields along. The animation lies beside `layout` in the design and is reported directly.
 */
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { Slider } from '@/ui/Slider'
import { RADIUS_MAX_PX } from '../storedTemplate'
import { ANIMATIONS, CATEGORY_CARD_STYLES, GRID_COLUMNS, SPACINGS } from '../templates'
import type { SectionProps } from './useTemplateDraft'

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
              // The select yields a plain string. Looking it up in `ANIMATIONS` gives back the
              // value with its narrow type, without a cast, and a string that isn't in the list
              // changes nothing.
              const chosen = ANIMATIONS.find(({ value }) => value === event.target.value)
              if (chosen) onChange({ animation: chosen.value })
            }}
          />
        </FormField>
      </div>
    </Panel>
  )
}
