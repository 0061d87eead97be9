import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { useWrite } from '@/ui/useWrite'

/** For both ways to connect. The account is also read again after a failure: it may have been saved all the same. */
export const useConnect = <Data>(send: (data: Data) => Promise<void>, onConnected: () => void) =>
  useWrite({
    send,
    changes: ['settings'],
    done: 'WhatsApp Business hesabınız bağlandı',
    failed: 'WhatsApp hesabı bağlanamadı',
    errorText: whatsAppErrorText,
    onClose: onConnected,
  })
