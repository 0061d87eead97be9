/**
 * Draws a native progress bar on a scale to 100: a `percent` of 40 fills 40% of its width.
 */
interface ProgressBarProps {
  /** Names the work for screen readers. */
  label: string
  percent: number
}

export const ProgressBar = ({ label, percent }: ProgressBarProps) => (
  <progress
    max={100}
    value={percent}
    aria-label={label}
    className="h-2 w-full appearance-none overflow-hidden rounded-full [&::-webkit-progress-bar]:bg-line [&::-webkit-progress-value]:bg-accent"
  />
)
