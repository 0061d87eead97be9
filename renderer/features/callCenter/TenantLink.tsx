import { Link } from '@/ui/Link'
import { useBasePath } from './useBasePath'

interface TenantLinkProps {
  tenantId: string
  tenantName?: string | null
}

/** Leads to the business's card in the call centre. */
export const TenantLink = ({ tenantId, tenantName }: TenantLinkProps) => (
  <Link to={useBasePath().cardPath(tenantId)} className="font-medium text-accent-ink hover:underline">
    {tenantName || 'İşletme'}
  </Link>
)
