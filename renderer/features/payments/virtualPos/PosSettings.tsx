import { useQuery } from '@tanstack/react-query'
import { Plus, Star } from 'lucide-react'
import { useState } from 'react'
import { type VirtualPosSetting, virtualPosApi, virtualPosSettingsQuery } from '@/services/api/virtualPos'
import { useIsOwner } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { PosSettingForm } from './PosSettingForm'

const settingIn = (all: readonly VirtualPosSetting[], wantedId: string) => all.find(({ id }) => id === wantedId)

/** The business's providers. Only the owner changes them. */
export function PosSettings() {
  const isOwner = useIsOwner()
  const settings = useQuery(virtualPosSettingsQuery())
  /** The setting in the form; "new" for a provider that has none yet. */
  const [editedId, setEditedId] = useState<string | null>(null)
  const [toDelete, setToDelete] = useState<VirtualPosSetting | null>(null)
  const setDefault = useWrite({
    send: (id: string) => virtualPosApi.setDefault(id),
    seen: factsIn(virtualPosSettingsQuery(), settingIn),
    changes: ['settings'],
    done: 'Varsayılan POS değiştirildi',
    failed: 'Hata oluştu',
  })
  const columns: Column<VirtualPosSetting>[] = [
    ...COLUMNS,
    {
      header: 'Varsayılan',
      cell: ({ id, isDefault, isEnabled }) => {
        if (isDefault) return <ToneBadge tone="blue">Varsayılan</ToneBadge>
        if (!isOwner) return '-'
        return (
          <IconButton
            icon={Star}
            label="Varsayılan Yap"
            disabled={!isEnabled || setDefault.isPending}
            onClick={() => setDefault.run(id)}
          />
        )
      },
    },
    { header: 'Durum', cell: ({ isEnabled }) => <OnBadge isOn={isEnabled} /> },
    {
      header: 'İşlemler',
      isActions: true,
      className: 'whitespace-nowrap',
      cell: setting =>
        isOwner && <EditAndDelete onEdit={() => setEditedId(setting.id)} onDelete={() => setToDelete(setting)} />,
    },
  ]
  return (
    <>
      {isOwner && (
        <Button icon={Plus} className="mb-4" onClick={() => setEditedId('new')}>
          POS Ekle
        </Button>
      )}
      <QueryView query={settings} errorText="POS ayarları yüklenemedi." empty="Henüz POS tanımlanmamış.">
        {rows => <DataTable label="POS Ayarları" rows={rows} columns={columns} />}
      </QueryView>
      {editedId && <PosSettingForm settingId={editedId} onClose={() => setEditedId(null)} />}
      {toDelete && (
        <ConfirmWrite
          title="POS Sil"
          message={`"${toDelete.providerName}" POS'u silmek istediğinizden emin misiniz?`}
          confirmText="Sil"
          send={() => virtualPosApi.deleteSettings(toDelete.id)}
          seen={factsIn(virtualPosSettingsQuery(), all => settingIn(all, toDelete.id))}
          changes={['settings']}
          done="POS silindi"
          failed="Silinemedi"
          onClose={() => setToDelete(null)}
        />
      )}
    </>
  )
}

const OnBadge = ({ isOn }: { isOn: boolean }) => (
  <ToneBadge tone={isOn ? 'green' : 'gray'}>{isOn ? 'Aktif' : 'Pasif'}</ToneBadge>
)

const COLUMNS: Column<VirtualPosSetting>[] = [
  {
    header: 'POS',
    cell: ({ providerName, terminalId }) => (
      <>
        <strong className="font-semibold">{providerName}</strong>
        {terminalId && <span className="block text-muted text-sm">Terminal: {terminalId}</span>}
      </>
    ),
  },
  { header: 'Merchant ID', from: 'md', cell: ({ merchantId }) => merchantId },
  { header: '3D Secure', from: 'lg', cell: ({ use3DSecure }) => <OnBadge isOn={use3DSecure} /> },
  {
    header: 'Test Modu',
    from: 'lg',
    cell: ({ isTestMode }) => (
      <ToneBadge tone={isTestMode ? 'amber' : 'green'}>{isTestMode ? 'Test' : 'Canlı'}</ToneBadge>
    ),
  },
]
