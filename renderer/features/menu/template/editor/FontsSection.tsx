/*
 * Offers one select for the heading font and one for the body font. Both write to the same `fonts`
 * object of the design, so each change copies that object and replaces one name; passing the new
 * name alone would lose the other font.
 */
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { withSelectedOption } from '@/utils/lists'
import { CUSTOM_TEMPLATE_FONTS } from '../templates'
import type { SectionProps } from './useTemplateDraft'

interface FontsSectionProps extends SectionProps {
  /** Without fonts from the server, `CUSTOM_TEMPLATE_FONTS` are offered. */
  allowedFonts?: readonly string[] | null
}

const FIELDS = [
  ['heading', 'Başlık fontu'],
  ['body', 'Gövde fontu'],
] as const

export function FontsSection({ config: { fonts }, onChange, allowedFonts }: FontsSectionProps) {
  // Testing the length makes an empty list count like null or undefined; with `??` an empty list
  // would leave nothing to offer.
  const offered = allowedFonts?.length ? allowedFonts : CUSTOM_TEMPLATE_FONTS
  const options = offered.map(font => ({ value: font, label: font }))
  return (
    <Panel title="Yazı Tipleri">
      <div className="grid gap-4 cw-md:grid-cols-2">
        {FIELDS.map(([name, label]) => (
          <FormField key={name} label={label}>
            <SelectInput
              options={withSelectedOption(options, fonts[name])}
              value={fonts[name]}
              onChange={event => onChange({ fonts: { ...fonts, [name]: event.target.value } })}
            />
          </FormField>
        ))}
      </div>
    </Panel>
  )
}
