import { BadgeCheck, ClipboardCheck, FolderTree, ListChecks, Truck, Upload } from 'lucide-react'
import type { MappingSaveResult } from '@/services/api/marketplaceExport'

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
  onGo: (step: ExportStep) => void
}

/** "Marka eşleştirme kaydedildi (2 yeni, 1 güncel)." */
export const savedText = (what: string, { createdCount, updatedCount }: MappingSaveResult) =>
  `${what} kaydedildi (${createdCount} yeni, ${updatedCount} güncel).`
