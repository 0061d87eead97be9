import toast from 'react-hot-toast'
import type { ConnectionTestResult } from '@/services/api/platformAccounts'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { ownTextOnly } from './ownTextOnly'

/** A write that the page sends for one account at a time. */
export interface ConnectionWrite {
  isPending: boolean
  run: (connectionId: string) => void
}

/** Asks a platform whether it takes an account's access data. */
export const useConnectionTest = (test: Pick<WriteOptions<string, ConnectionTestResult>, 'send' | 'changes'>) =>
  useWrite({
    ...test,
    failed: 'Bağlantı testi sırasında hata oluştu',
    errorText: ownTextOnly,
    onDone({ success, accountInfo, message }) {
      if (success) toast.success(`Bağlantı başarılı${accountInfo ? ` (${accountInfo})` : ''}`)
      else toast.error(`Bağlantı başarısız: ${message || 'Bilinmeyen hata'}`)
    },
  })
