import { useQuery } from '@tanstack/react-query'
import { whatsAppAccountQuery } from '@/services/api/whatsApp'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'

/** Whether the business can write to its customers from its own number, or why not. */
export function useWhatsAppConnection(): 'off' | 'checking' | 'missing' | 'connected' {
  const isEnabled = useModuleEnabled('whatsapp')
  const account = useQuery({ ...whatsAppAccountQuery(), enabled: isEnabled })
  if (!isEnabled) return 'off'
  if (account.isLoading) return 'checking'
  return account.data?.isConnected === true ? 'connected' : 'missing'
}
