import type { ReactNode } from 'react'

/** The circle's length is 100, so that a percentage is the length of its arc. */
const RADIUS = 100 / (2 * Math.PI)

interface ShareRingProps {
  /** Beyond 100 the ring is just full. */
  percent: number
  /** The class for the arc's colour. */
  tone?: string
  /** In the middle. */
  children: ReactNode
}

/** A part of a whole, as an arc from the top. */
export const ShareRing = ({ percent, tone = 'stroke-accent', children }: ShareRingProps) => (
  <div className="relative">
    <svg viewBox="0 0 40 40" className="size-36 -rotate-90" aria-hidden>
      <circle cx={20} cy={20} r={RADIUS} fill="none" strokeWidth={4} className="stroke-line" />
      {percent > 0 && (
        <circle
          cx={20}
          cy={20}
          r={RADIUS}
          fill="none"
          strokeWidth={4}
          strokeLinecap="round"
          strokeDasharray={`${Math.min(percent, 100)} 100`}
          className={tone}
        />
      )}
    </svg>
    <p className="absolute inset-0 flex flex-col items-center justify-center">{children}</p>
  </div>
)
