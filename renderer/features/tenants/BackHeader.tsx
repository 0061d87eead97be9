import { ArrowLeft } from 'lucide-react'
import type { ComponentProps } from 'react'
import { useNavigate } from 'react-router'
import { IconButton } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'

interface BackHeaderProps extends ComponentProps<typeof PageHeader> {
  back: { path: string; label: string }
}

/** A page's header with a button that leads back to the page above it. */
export function BackHeader({ back, ...header }: BackHeaderProps) {
  const navigate = useNavigate()
  return (
    <div className="flex items-start gap-2">
      <IconButton icon={ArrowLeft} label={back.label} className="mt-1" onClick={() => navigate(back.path)} />
      <div className="min-w-0 flex-1">
        <PageHeader {...header} />
      </div>
    </div>
  )
}

export const backToTenant = (id: string) => ({
  path: `/tenants/${encodeURIComponent(id)}`,
  label: 'İşletme detayına dön',
})
