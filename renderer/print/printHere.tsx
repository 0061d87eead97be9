import { toast } from 'react-hot-toast'
import { onSessionReset } from '@/services/session'
import { Button } from '@/ui/Button'

const OFFER_ID = 'print-here'
const OFFER_MS = 8000

let offered: readonly (() => unknown)[] = []
let ending: ReturnType<typeof setTimeout> | undefined

function endOffer() {
  clearTimeout(ending)
  offered = []
  toast.remove(OFFER_ID)
}
onSessionReset(endOffer)

/** Offers to print a package's kitchen ticket that another computer should print. Tickets in a row share one message. */
export function offerToPrintHere(print: () => unknown) {
  offered = [...offered, print]
  clearTimeout(ending)
  ending = setTimeout(endOffer, OFFER_MS)
  const printAll = () => {
    const prints = offered
    endOffer()
    for (const each of prints) each()
  }
  toast(
    // At the right end, the button would cover those of the page.
    <span className="flex items-center gap-3">
      <Button size="sm" look="secondary" onClick={printAll}>
        Burada yazdır
      </Button>
      Mutfak fişi yazdırma istasyonunda çıkar; çıkmadıysa buradan yazdırın.
    </span>,
    { id: OFFER_ID, duration: OFFER_MS },
  )
}
