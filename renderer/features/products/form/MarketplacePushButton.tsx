/*
 * Offers a button that pushes one stored product to its linked marketplaces and reports the
 * outcome in toasts, first as a total and then per marketplace.
 */
import { Send } from 'lucide-react'
import toast from 'react-hot-toast'
import { marketplaceApi } from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { useWrite } from '@/ui/useWrite'

/** Sends the product as it is stored, not as the form around it holds it. */
export function MarketplacePushButton({ productId }: { productId: string }) {
  const push = useWrite({
    send: marketplaceApi.pushProductUpdate,
    changes: [],
    failed: 'Pazaryerine güncelleme başarısız',
    // An answered request can still contain failures, so the counts decide the toast. No success
    // at all is an error; 3 successes and 1 failure give "3 bağlantı güncellendi, 1 hata."
    onDone({ successCount, failureCount, results = [] }) {
      if (successCount === 0) toast.error('Pazaryerine güncelleme başarısız.')
      else if (failureCount === 0) toast.success(`Pazaryerine gönderildi (${successCount} bağlantı).`)
      else toast.success(`${successCount} bağlantı güncellendi, ${failureCount} hata.`)
      // Results without a message stay silent, as the total already covers them.
      for (const { marketplaceName, success, message } of results) {
        const text = `${marketplaceName}: ${message}`
        if (message && success) toast(text, { icon: 'ℹ️' })
        else if (message) toast.error(text)
      }
    },
  })
  return (
    <Button
      look="secondary"
      icon={Send}
      title="Bu ürünü eşleştiği pazaryerlerine gönder"
      busy={push.isPending && 'Gönderiliyor...'}
      onClick={() => push.run(productId)}
    >
      Pazaryerine Güncelle
    </Button>
  )
}
