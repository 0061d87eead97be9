import { BadgeCheck, ClipboardCheck, FolderTree, ListChecks, Truck, Upload } from 'lucide-react'

export const EXPORT_WIZARD_STEPS = [
  { key: 'readiness', label: 'Hazırlık', icon: ClipboardCheck },
  { key: 'category', label: 'Kategori', icon: FolderTree },
  { key: 'attribute', label: 'Özellikler', icon: ListChecks },
  { key: 'brand', label: 'Marka', icon: BadgeCheck },
  { key: 'cargo', label: 'Kargo', icon: Truck },
  { key: 'export', label: 'Gönder', icon: Upload },
] as const

export type ExportStep = (typeof EXPORT_WIZARD_STEPS)[number]['key']

export interface StepProps {
  connectionId: string
  /** Asks first while something in the step is unsaved. */
  onGo: (step: ExportStep) => void
  /** What the step holds was kept just now. */
  onKept: (next: ExportStep) => void
}
