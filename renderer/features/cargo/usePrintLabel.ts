import { type CargoShipment, cargoApi } from '@/services/api/cargo'
import { useWrite } from '@/ui/useWrite'
import { serverErrorText } from '@/utils/apiErrors'
import { LabelFailure, printShipmentLabel } from './printLabel'

interface PrintInput {
  shipment: CargoShipment
  /** Empty for the server's own label. */
  templateId: string
}

/** Prints one label at a time, even if its dialog was closed meanwhile. A failed label isn't retried. */
export const usePrintLabel = (onPrinted: (shipment: CargoShipment) => void) =>
  useWrite({
    send: async ({ shipment: { id, trackingNumber }, templateId }: PrintInput) =>
      printShipmentLabel(await cargoApi.generateShipmentLabel(id, templateId || undefined), trackingNumber),
    changes: [],
    done: 'Etiket yazdırma işlemi başlatıldı',
    failed: 'Etiket oluşturulamadı',
    errorText: (error, fallback) => (error instanceof LabelFailure ? error.message : serverErrorText(error, fallback)),
    onDone: (_, { shipment }) => onPrinted(shipment),
  })

export type PrintLabel = ReturnType<typeof usePrintLabel>
