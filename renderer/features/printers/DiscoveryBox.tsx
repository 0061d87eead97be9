/*
 * Searches the network for printers on request and lists what it finds. Choosing an entry copies
 * its address, port and, where needed, a name into the surrounding printer form. Nothing is saved
 * here: the values wait in the form like typed ones.
 */
import type { DiscoveredPrinter } from '@bridge/printing'
import { Plus, Search } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { Button } from '@/ui/Button'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { discoverPrinters } from './printerDiscovery'
import type { PrinterFormProps } from './printerForm'

/** Finds printers in the business's network and fills the form from one of them. */
export function DiscoveryBox({ form }: PrinterFormProps) {
  const [found, setFound] = useState<readonly DiscoveredPrinter[]>([])
  const { busy, run } = useSingleFlight()
  const search = async () => {
    // Empties the list first, so that results of an earlier search don't stay on screen while the
    // new one runs or if it fails.
    setFound([])
    setFound(await discoverPrinters())
  }
  const take = ({ ip, port, name }: DiscoveredPrinter) => {
    // Set like typed values, so that the errors about missing ones disappear.
    form.control('ipAddress').onValueChange(ip)
    // Discovery gives the port as a number, but the form field takes text.
    form.control('port').onValueChange(String(port))
    // A name that is already in the form is kept. Otherwise the printer's own name is used, or one
    // built from its ip if it has none.
    if (!form.values.name) form.control('name').onValueChange(name || `Yazici (${ip})`)
    toast.success('Yazici bilgileri dolduruldu')
  }
  return (
    <section className="rounded-md border border-line p-3">
      <div className="flex items-center justify-between gap-3">
        <h3 className="font-medium">Ag Kesfeti</h3>
        <Button size="sm" look="secondary" icon={Search} busy={busy && 'Araniyor...'} onClick={() => run(search)}>
          Agda Yazici Ara
        </Button>
      </div>
      {found.length > 0 && (
        <ul className="mt-3 divide-y divide-line">
          {found.map(printer => (
            <li key={`${printer.ip}:${printer.port}`} className="flex items-center gap-3 py-2">
              <span className="mr-auto min-w-0 wrap-anywhere">
                {printer.name || 'Bilinmeyen Yazici'}
                <span className="block text-faint text-xs">
                  {printer.ip}:{printer.port}
                </span>
              </span>
              <Button size="sm" look="quiet" icon={Plus} onClick={() => take(printer)}>
                Ekle
              </Button>
            </li>
          ))}
        </ul>
      )}
    </section>
  )
}
