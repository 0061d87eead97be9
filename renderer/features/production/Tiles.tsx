import type { ReactNode } from 'react'

/** Key figures side by side, as far as there is room. */
export const Tiles = ({ children }: { children: ReactNode }) => (
  <div className="mb-4 grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-[repeat(auto-fit,minmax(0,1fr))]">{children}</div>
)
