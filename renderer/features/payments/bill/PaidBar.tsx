import { formatLira } from '@/utils/money'

/** How much of a bill is paid. */
export const PaidBar = ({ paid, total }: { paid: number; total: number }) => (
  <progress
    aria-label="Ödenen"
    max={total || 1}
    value={Math.min(paid, total)}
    aria-valuetext={`${formatLira(paid)} / ${formatLira(total)}`}
    className="h-2 w-full appearance-none overflow-hidden rounded-full [&::-webkit-progress-bar]:bg-line [&::-webkit-progress-value]:bg-green"
  />
)
