/*
 * Shows the export as a dialog of six steps, one at a time, beneath a bar that leads to each of
 * them. ExportWizard holds the current step; it changes through go, which puts the leave guard in
 * between, or through onKept, which doesn't. The sending step stands apart from the table of
 * screens because it also needs the run and the close handler. The run belongs to the caller, so
 * it can outlive the dialog.
 */
import { Check, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import type { MarketplaceConnection } from '@/services/api/marketplace'
import { useReplaceGuard } from '@/ui/leaving'
import { Modal } from '@/ui/Modal'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { AttributeValuesStep } from './AttributeValuesStep'
import { BrandMappingStep } from './BrandMappingStep'
import { CargoStep } from './CargoStep'
import { CategoryMappingStep } from './CategoryMappingStep'
import { ExportReadinessStep } from './ExportReadinessStep'
import { ExportSendStep } from './ExportSendStep'
import { EXPORT_WIZARD_STEPS, type ExportStep } from './steps'
import type { Sending } from './useExportRun'

interface ExportWizardProps {
  connection: MarketplaceConnection
  sending: Sending
  onClose: () => void
}

/**
 * A new step needs its entry here; 'export' is the one key that is handled apart.
 */
const SCREENS = {
  readiness: ExportReadinessStep,
  category: CategoryMappingStep,
  attribute: AttributeValuesStep,
  brand: BrandMappingStep,
  cargo: CargoStep,
}

/** Collects the data that a marketplace requires of the business's products, and sends them. */
export function ExportWizard({ connection: { id, displayName }, sending, onClose }: ExportWizardProps) {
  const [step, setStep] = useState<ExportStep>('readiness')
  const { place, leave, question } = useReplaceGuard()
  // The step changes inside the callback, so an answer to stay leaves the current screen and its
  // entries as they are.
  const go = (next: ExportStep) => leave(() => setStep(next))
  // onKept is the bare setter, which bypasses the guard. A step may call it only once its data is
  // stored, or entries are lost unasked.
  const stepProps = { connectionId: id, onGo: go, onKept: setStep }
  const Screen = step === 'export' ? null : SCREENS[step]
  return (
    <Modal
      title={`Pazaryerine Aktarım — ${displayName}`}
      size="5xl"
      dismissible={!sending.run.hasRun}
      onClose={onClose}
    >
      <StepBar current={step} onGo={go} />
      <UnsavedChanges value={place}>
        {Screen ? <Screen {...stepProps} /> : <ExportSendStep sending={sending} onClose={onClose} {...stepProps} />}
      </UnsavedChanges>
      {question}
    </Modal>
  )
}

/** Every step can be opened at any time; those before the current one look done. */
function StepBar({ current, onGo }: { current: ExportStep; onGo: (step: ExportStep) => void }) {
  // Only the position counts, not whether a step's data is complete. With 'brand' open, place is
  // 3: steps 0 to 2 get a check mark and green, step 3 the accent colour, and steps 4 and 5 stay
  // muted.
  const place = EXPORT_WIZARD_STEPS.findIndex(({ key }) => key === current)
  return (
    <nav aria-label="Adımlar" className="mb-4 flex flex-wrap items-center gap-1">
      {EXPORT_WIZARD_STEPS.map(({ key, label, icon }, index) => {
        const Icon = index < place ? Check : icon
        const look =
          index === place
            ? 'bg-accent text-on-accent'
            : index < place
              ? 'bg-green-soft text-green-ink'
              : 'bg-sunken text-muted hover:text-ink'
        return (
          <span key={key} className="inline-flex items-center gap-1">
            {index > 0 && <ChevronRight size={14} aria-hidden className="text-faint" />}
            <button
              type="button"
              aria-current={index === place ? 'step' : undefined}
              className={`inline-flex min-h-8 items-center gap-1.5 rounded-full px-3 font-medium text-sm ${look}`}
              onClick={() => onGo(key)}
            >
              <Icon size={14} aria-hidden />
              {label}
            </button>
          </span>
        )
      })}
    </nav>
  )
}
