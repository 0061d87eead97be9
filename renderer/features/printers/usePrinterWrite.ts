import { invalidatePrinterCache } from '@/print/printerList'
import { useWrite, type WriteOptions } from '@/ui/useWrite'

interface PrinterWrite<Input> {
  send: WriteOptions<Input, unknown>['send']
  done?: string
  failed: string
  onClose?: () => void
  onDone?: (input: Input) => void
}

/** Changes printer settings. The cache is cleared, so that the next automatic print uses the new ones. */
export const usePrinterWrite = <Input>({ send, onDone, ...rest }: PrinterWrite<Input>) =>
  useWrite({
    ...rest,
    changes: ['settings'],
    send: (input: Input, attempt) => send(input, attempt).finally(invalidatePrinterCache),
    onDone: (_, input) => onDone?.(input),
  })
