/*
 * Lets an administrator try the stored PayTR credentials and see how the last try ended. The
 * button runs a write through `useWrite`, a toast tells the new result, and the line below it is
 * drawn from the `settings` that the parent passes in.
 */
import toast from 'react-hot-toast'
import { type MarketplaceSettings, marketplaceAdminApi } from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { LastTest } from '@/ui/ProviderTest'
import { useWrite } from '@/ui/useWrite'
import { formatIstanbulDateTime } from '@/utils/dates'
import { marketplaceErrorText } from '../errorTexts'

export function ConnectionTest({ settings }: { settings: MarketplaceSettings }) {
  const test = useWrite({
    // Takes no values from the form, so edits that aren't saved yet have no part in the test.
    send: () => marketplaceAdminApi.testConnection(),
    changes: ['store'],
    failed: 'Bağlantı testi yapılamadı.',
    errorText: marketplaceErrorText,
    // A call that comes back can still report a failed test, so `success` picks the toast, not the
    // mere arrival of an answer. The fixed text stands in when there is no message.
    onDone: ({ success, message }) => {
      if (success) toast.success(message || 'Bağlantı başarılı')
      else toast.error(message || 'Bağlantı başarısız')
    },
  })
  return (
    <Panel
      title="Bağlantı Testi"
      note="Kayıtlı kimliklerle dünün PayTR işlem dökümü sorgulanır — para hareketi olmaz. Değişiklik yaptıysanız önce kaydedin."
    >
      <div className="space-y-3">
        <Button look="secondary" busy={test.isPending && 'Bağlantıyı test et'} onClick={() => test.run(undefined)}>
          Bağlantıyı test et
        </Button>
        <LastTest
          last={settings}
          describe={isSuccess =>
            `Son test: ${formatIstanbulDateTime(settings.lastTestedAt)} — ${isSuccess ? 'başarılı' : 'başarısız'}`
          }
        />
      </div>
    </Panel>
  )
}
