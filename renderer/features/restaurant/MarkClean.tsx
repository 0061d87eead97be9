import { Brush } from 'lucide-react'
import type { RestoTable } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { Button } from '@/ui/Button'
import { useTableStatusWrite } from './table/useTableStatusWrite'

interface MarkCleanProps {
  table: RestoTable
  className?: string
  onDone: () => void
}

/** Frees a table that was waiting to be cleaned. */
export function MarkClean({ table, className, onDone }: MarkCleanProps) {
  const markClean = useTableStatusWrite({
    to: RESTO_TABLE_STATUS.empty,
    done: 'Masa temizlendi, boşa alındı',
    failed: 'Masa temizlendi olarak işaretlenemedi',
    onDone,
  })
  return (
    <Button
      size="lg"
      className={className}
      icon={Brush}
      busy={markClean.isPending && 'İşleniyor...'}
      onClick={() => markClean.run(table)}
    >
      Temizlendi
    </Button>
  )
}
