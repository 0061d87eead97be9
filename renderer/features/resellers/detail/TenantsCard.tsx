import { useQuery } from '@tanstack/react-query'
import { type ReactNode, useState } from 'react'
import { resellersApi } from '@/services/api/resellers'
import { type TenantListItem, tenantsApi } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { RangePager } from '@/ui/Pagination'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { statusPill, ToneBadge } from '@/ui/ToneBadge'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { createErrorText } from '@/utils/apiErrors'
import { ownershipOf } from './ownership'

const PAGE_SIZE = 10

/** The businesses of a reseller. Each can be removed from it. */
export function AssignedCard({ resellerId }: { resellerId: string }) {
  const [leaving, setLeaving] = useState<TenantListItem | null>(null)
  const { query, pager } = usePagedList<TenantListItem>({
    queryKey: ['reseller-assigned-tenants', resellerId],
    shows: ['businesses'],
    load: ({ pageNumber, pageSize }) => tenantsApi.getAll({ pageNumber, pageSize, reseller: resellerId }),
    initialFilters: {},
    initialPageSize: PAGE_SIZE,
    staleTime: 0,
  })
  return (
    <Panel
      title="Atanmış İşletmeler"
      note={'Bu bayiye atanmış işletmeler. "Çıkar" ile işletmeyi bayiden ayırabilirsiniz.'}
    >
      <QueryView
        query={query}
        empty={
          <Note>
            Bu bayiye henüz işletme atanmamış. Aşağıdaki "İşletme Ata" bölümünden işletme arayıp atayabilirsiniz.
          </Note>
        }
        errorText="Atanmış işletmeler yüklenemedi."
      >
        {({ items }) => (
          <ul className="divide-y divide-line">
            {items.map(tenant => (
              <TenantLine
                key={tenant.id}
                tenant={tenant}
                facts={[tenant.contactEmail, tenant.contactPhone, tenant.city]}
              >
                <Button look="quiet" size="sm" onClick={() => setLeaving(tenant)}>
                  Çıkar
                </Button>
              </TenantLine>
            ))}
          </ul>
        )}
      </QueryView>
      <RangePager {...pager} text={range => `${pager.totalCount} işletmeden ${range} arası gösteriliyor`}>
        <span className="px-2 tabular-nums">
          {pager.page} / {pager.totalPages}
        </span>
      </RangePager>
      {leaving && (
        <ConfirmWrite
          title="İşletmeyi Bayiden Çıkar"
          message={`"${leaving.name}" işletmesini bu bayiden çıkarmak istediğinize emin misiniz?`}
          confirmText="Çıkar"
          send={() => resellersApi.removeTenant(resellerId, leaving.id)}
          changes={['businesses']}
          done="İşletme bayiden çıkarıldı"
          failed="İşletme çıkarılırken hata oluştu"
          closesOnFailure
          onClose={() => setLeaving(null)}
        />
      )}
    </Panel>
  )
}

const LEAST_LETTERS = 2

/** Finds businesses and gives them to the reseller. */
export function AssignCard({ resellerId }: { resellerId: string }) {
  const [typed, setTyped] = useState('')
  const searchTerm = useDebouncedValue(typed, 400)
  const isLongEnough = searchTerm.length >= LEAST_LETTERS
  const found = useQuery({
    queryKey: ['reseller-tenant-search', searchTerm],
    queryFn: () => tenantsApi.getAll({ pageNumber: 1, pageSize: PAGE_SIZE, searchTerm }),
    meta: { shows: ['businesses'] },
    staleTime: 0,
    enabled: isLongEnough,
  })
  const assign = useWrite({
    send: (tenantId: string) => resellersApi.assignTenant(resellerId, tenantId),
    changes: ['businesses'],
    done: 'İşletme bayiye atandı',
    failed: 'İşletme atanırken hata oluştu',
    errorText: assignErrorText,
  })
  return (
    <Panel
      title="İşletme Ata"
      note="İşletme arayın ve bu bayiye atayın. Başka bir bayiye atanmış işletmeler atanamaz (önce mevcut bayisinden çıkarılmalıdır)."
    >
      <TextInput
        type="search"
        aria-label="İşletme ara"
        className="mb-2 max-w-120"
        placeholder="İşletme adı, email veya telefon ara (en az 2 karakter)..."
        value={typed}
        onChange={event => setTyped(event.target.value)}
      />
      {isLongEnough ? (
        <QueryView
          query={found}
          empty={<Note>Arama kriterine uygun işletme bulunamadı.</Note>}
          errorText="İşletmeler aranamadı."
        >
          {({ items }) => (
            <ul className="divide-y divide-line">
              {items.map(tenant => (
                <FoundTenant
                  key={tenant.id}
                  tenant={tenant}
                  resellerId={resellerId}
                  isBusy={assign.isPending}
                  onAssign={() => assign.run(tenant.id)}
                />
              ))}
            </ul>
          )}
        </QueryView>
      ) : (
        <Note>Aramak için en az 2 karakter girin.</Note>
      )}
    </Panel>
  )
}

const assignErrorText = createErrorText({
  TENANT_ALREADY_ASSIGNED: 'Bu işletme zaten bir bayiye atanmış. Önce mevcut bayiden çıkarılmalıdır.',
})

interface FoundTenantProps {
  tenant: TenantListItem
  resellerId: string
  isBusy: boolean
  onAssign: () => void
}

function FoundTenant({ tenant, resellerId, isBusy, onAssign }: FoundTenantProps) {
  const { label, tone, assigning } = ownershipOf(tenant, resellerId)
  const isBlocked = assigning === 'blocked'
  return (
    <TenantLine tenant={tenant} facts={[tenant.contactEmail, tenant.city]}>
      <ToneBadge tone={tone} title={isBlocked ? label : undefined} className="max-w-48">
        <span className="truncate">{label}</span>
      </ToneBadge>
      {assigning !== 'done' && (
        <Button
          look="secondary"
          size="sm"
          disabled={isBlocked || isBusy}
          title={isBlocked ? 'Bu işletme başka bir bayiye atanmış — önce mevcut bayisinden çıkarılmalıdır' : undefined}
          onClick={onAssign}
        >
          Bayiye Ata
        </Button>
      )}
    </TenantLine>
  )
}

interface TenantLineProps {
  tenant: TenantListItem
  facts: (string | null | undefined)[]
  /** Buttons for the business. */
  children: ReactNode
}

function TenantLine({ tenant, facts, children }: TenantLineProps) {
  const text = facts.map(fact => fact || '-').join(' · ')
  return (
    <li className="flex flex-wrap items-center gap-2 py-2">
      <span className="min-w-0 flex-1 basis-48">
        <span className="block truncate font-medium">{tenant.name}</span>
        <span className="block truncate text-muted text-sm" title={text}>
          {text}
        </span>
      </span>
      <TenantStatusPill value={tenant.status} />
      {children}
    </li>
  )
}

const WAITING = ['amber', 'Beklemede'] as const

const TenantStatusPill = statusPill(
  {
    [TenantStatus.Active]: ['green', 'Aktif'],
    [TenantStatus.Suspended]: ['red', 'Askıda'],
    [TenantStatus.Inactive]: WAITING,
    [TenantStatus.PendingApproval]: WAITING,
    [TenantStatus.Rejected]: WAITING,
  },
  { unknownLabel: () => 'Beklemede' },
)

const Note = ({ children }: { children: ReactNode }) => <p className="py-6 text-center text-faint">{children}</p>
