/*
 * Puts the example sections on one page, below a header with a select for the look. The choice is
 * state of this page and goes to the root element as an attribute and a background. The sections
 * get no props, so a look can reach them only through the page around them.
 */
import { useState } from 'react'
import { AppLogo } from '../AppLogo'
import { ContentArea, SHELL_ROOT_CLASS } from '../ContentArea'
import { SelectInput } from '../SelectInput'
import { DashboardExamples } from './DashboardExamples'
import { DialogExamples } from './DialogExamples'
import { FeedbackExamples } from './FeedbackExamples'
import { FileExamples } from './FileExamples'
import { FormExamples } from './FormExamples'
import { ListExamples } from './ListExamples'
import { MediaExamples } from './MediaExamples'

/**
 * `classic` is compared by name below; the other values go into `data-appearance` unchanged.
 */
const LOOKS = [
  { value: 'classic', label: 'Klasik panel' },
  { value: 'dark', label: 'Mod, koyu' },
  { value: 'light', label: 'Mod, açık' },
]

/** Every component of the kit in its states and looks, for developers. Only development builds have this page. */
export default function KitCatalogue() {
  const [look, setLook] = useState('classic')
  // For `classic`, React leaves out an attribute that is `undefined`, and the `&&` below yields no
  // background either. `dark` sets both `data-appearance="dark"` and the background.
  const appearance = look === 'classic' ? undefined : look
  return (
    <div
      className={SHELL_ROOT_CLASS}
      data-appearance={appearance}
      style={{ background: appearance && 'var(--mode-solid)' }}
    >
      <ContentArea>
        <header className="mb-8 flex items-center gap-4">
          <AppLogo size={40} />
          <h1 className="mr-auto text-2xl font-semibold">Arayüz parçaları</h1>
          <SelectInput
            aria-label="Görünüm"
            className="max-w-48"
            options={LOOKS}
            value={look}
            onChange={event => setLook(event.target.value)}
          />
        </header>
        <FormExamples />
        <ListExamples />
        <DashboardExamples />
        <MediaExamples />
        <FileExamples />
        <FeedbackExamples />
        <DialogExamples />
      </ContentArea>
    </div>
  )
}
