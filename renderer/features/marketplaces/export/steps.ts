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
  /** Opens another step. Asks first if this one has unsaved changes. */
  onGo: (step: ExportStep) => void
  /** Opens another step without a question, right after this one was saved. */
  onKept: (next: ExportStep) => void
}
