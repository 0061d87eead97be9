import type { UseQueryResult } from '@tanstack/react-query'
import { LogIn, Unlink } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type TenantLink, tenantLinksApi } from '@/services/api/tenantLinks'
import { loadPageAt } from '@/services/pageAddress'
import { confirmTenantChange } from '@/shell/auth/sessionExit'
import { enterTenant } from '@/shell/layout/enterTenant'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { statusPill } from '@/ui/ToneBadge'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { toTrDateString } from '@/utils/dates'

const AccessBadge = statusPill(
  { FullAccess: ['green', 'Tam Erişim'], NoAccess: ['red', 'Erişim Yok'] },
  { unknownLabel: () => 'Sadece Görüntüleme' },
)

const ENTER_TEXTS = {
  arrived: (name: string) => `${name} hesabına geçildi`,
  refused: 'Hesap geçişi başarısız',
  failed: 'Hesap değiştirilemedi',
}

/** The linked head offices and branches, with buttons that enter them or end the link. */
export function LinkedTenants({ links }: { links: UseQueryResult<TenantLink[]> }) {
  const [entered, setEntered] = useState<TenantLink | null>(null)
  const [removed, setRemoved] = useState<TenantLink | null>(null)
  const entering = useSingleFlight()
  const actions = (link: TenantLink, removal: string) => (
    <>
      {link.canAccess && (
        <Button
          look="secondary"
          size="sm"
          icon={LogIn}
          busy={entering.busy && 'Geçiliyor...'}
          onClick={() => setEntered(link)}
        >
          Hesaba Geç
        </Button>
      )}
      <IconButton icon={Unlink} label={removal} onClick={() => setRemoved(link)} />
    </>
  )
  return (
    <>
      <div className="grid items-start gap-4 cw-md:grid-cols-2">
        <LinkPanel
          title="Ana Merkezlerim"
          links={links}
          relationType="Parent"
          empty="Henüz bir ana merkeze bağlı değilsiniz"
          detail={({ roleName }) => <AccessBadge value={roleName} />}
          actions={link => actions(link, 'Bağlantıyı Kaldır')}
        />
        <LinkPanel
          title="Şubelerim"
          links={links}
          relationType="Child"
          empty="Henüz şubeniz bulunmuyor"
          detail={({ linkedAt }) => `Katılım: ${toTrDateString(linkedAt)}`}
          actions={link => actions(link, 'Şubeyi Çıkar')}
        />
      </div>
      {entered && (
        <ConfirmDialog
          type="info"
          title="Hesaba Geç"
          message={`"${entered.tenantName}" hesabına geçmek istediğinize emin misiniz?`}
          confirmText="Geç"
          onConfirm={() => {
            setEntered(null)
            entering.run(async () => {
              if (await confirmTenantChange()) await enterTenant(entered, ENTER_TEXTS, () => loadPageAt('/'))
            })
          }}
          onClose={() => setEntered(null)}
        />
      )}
      {removed && <RemovalQuestion link={removed} onClose={() => setRemoved(null)} />}
    </>
  )
}

function RemovalQuestion({ link, onClose }: { link: TenantLink; onClose: () => void }) {
  const isBranch = link.relationType === 'Child'
  return (
    <ConfirmWrite
      title={isBranch ? 'Şubeyi Çıkar' : 'Bağlantıyı Kaldır'}
      message={
        isBranch
          ? `"${link.tenantName}" şubesini sistemden çıkarmak istediğinize emin misiniz?`
          : `"${link.tenantName}" ile bağlantıyı kaldırmak istediğinize emin misiniz?`
      }
      confirmText="Kaldır"
      send={() => tenantLinksApi.removeTenantLink(link.linkId)}
      changes={['businesses']}
      done="Bağlantı kaldırıldı"
      failed="Bağlantı kaldırılamadı"
      onClose={onClose}
    />
  )
}

interface LinkPanelProps {
  title: string
  links: UseQueryResult<TenantLink[]>
  relationType: string
  empty: string
  detail: (link: TenantLink) => ReactNode
  actions: (link: TenantLink) => ReactNode
}

const LinkPanel = ({ title, links, relationType, empty, detail, actions }: LinkPanelProps) => (
  <Panel title={title}>
    <QueryView query={links} errorText="Bağlantılar yüklenemedi">
      {all => {
        const own = all.filter(link => link.relationType === relationType)
        if (own.length === 0) return <p className="py-6 text-center text-faint">{empty}</p>
        return (
          <ul className="divide-y divide-line">
            {own.map(link => (
              <li key={link.linkId} className="flex flex-wrap items-center gap-2 py-3">
                <div className="min-w-0 flex-1 basis-40">
                  <strong className="wrap-anywhere">{link.tenantName}</strong>
                  <span className="flex flex-wrap items-center gap-x-3 text-muted text-sm">
                    <span>{link.tenantCity || link.city}</span>
                    <span>{detail(link)}</span>
                  </span>
                </div>
                {actions(link)}
              </li>
            ))}
          </ul>
        )
      }}
    </QueryView>
  </Panel>
)
