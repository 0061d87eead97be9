import type { ReactNode } from 'react'

const TONES = { amber: 'bg-amber-soft text-amber-ink', red: 'bg-red-soft text-red-ink' }

/** Above a list: why it may not be whole. */
export const Notice = ({ tone, children }: { tone: keyof typeof TONES; children: ReactNode }) => (
  <p role="status" className={`mb-3 rounded-md px-4 py-2 ${TONES[tone]}`}>
    {children}
  </p>
)
