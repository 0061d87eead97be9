import { Button } from '@/ui/Button'

interface ReceiptPagerProps {
  page: number
  totalPages: number
  totalCount: number
  onPageChange: (page: number) => void
}

export function ReceiptPager({ page, totalPages, totalCount, onPageChange }: ReceiptPagerProps) {
  if (totalPages <= 1) return null
  const steps = [
    { text: '«', label: 'İlk sayfa', target: 1 },
    { text: '‹ Önceki', target: page - 1 },
    { text: 'Sonraki ›', target: page + 1 },
    { text: '»', label: 'Son sayfa', target: totalPages },
  ]
  return (
    <nav aria-label="Sayfalar" className="flex flex-wrap items-center gap-2 py-3 text-muted text-sm">
      <span className="mr-auto tabular-nums">
        Toplam {totalCount} fiş, Sayfa {page} / {totalPages}
      </span>
      {steps.map(({ text, label, target }) => (
        <Button
          key={text}
          look="secondary"
          size="sm"
          aria-label={label}
          disabled={target === page || target < 1 || target > totalPages}
          onClick={() => onPageChange(target)}
        >
          {text}
        </Button>
      ))}
    </nav>
  )
}
