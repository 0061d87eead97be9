import type { ReactNode } from 'react'
import { ToneBadge } from '@/ui/ToneBadge'

export const SceneSection = ({ children }: { children: ReactNode }) => (
  <section aria-label="3D tarama">
    <h3 className="flex items-center gap-2 font-medium">
      Gerçek 3D Tarama (Self-Hosted Splat)
      <ToneBadge tone="purple">Beta</ToneBadge>
    </h3>
    <p className="mb-3 text-muted text-sm">
      iPhone Pro / Luma AI ile çekilen taramayı .splat veya .ply dosyası olarak yükleyin. Tarama kaynağı otomatik olarak
      Self-Hosted Splat seçilir.
    </p>
    {children}
  </section>
)
