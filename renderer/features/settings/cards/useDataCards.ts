/*
 * Supplies the card for demo data, for owners only; its tone and description follow the test mode
 * of the business.
 */
import { useQuery } from '@tanstack/react-query'
import { Database } from 'lucide-react'
import { demoDataQuery } from '@/services/api/settings'
import { useIsOwner } from '@/services/session'
import { type SettingsCard, stateOf } from './card'

export function useDataCards(): SettingsCard[] {
  const isOwner = useIsOwner()
  // Disabled for everyone else, so they send no request. The hook still has to run before the
  // early return, since React needs the same hooks in each render.
  const status = useQuery({ ...demoDataQuery(), enabled: isOwner })
  if (!isOwner) return []
  return [
    {
      icon: Database,
      tone: status.data?.isTestMode ? 'amber' : 'indigo',
      label: 'Test / Demo Veri Yönetimi',
      description: stateOf(status, ({ isTestMode }) =>
        isTestMode
          ? 'TEST MODUNDA - yüklü veriler gerçek değildir'
          : 'Demo veri yükle, test verilerini sil veya işletmeyi sıfırla',
      ),
      opens: { panel: 'demoData' },
    },
  ]
}
