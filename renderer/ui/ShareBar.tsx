interface ShareBarProps {
  percent: number
  /** The class for the bar's colour. */
  tone?: string
}

export const ShareBar = ({ percent, tone = 'bg-accent' }: ShareBarProps) => (
  <div aria-hidden className="mt-1 h-2 min-w-16 overflow-hidden rounded-full bg-line [print-color-adjust:exact]">
    <div className={`h-full rounded-full ${tone}`} style={{ width: `${percent}%` }} />
  </div>
)
