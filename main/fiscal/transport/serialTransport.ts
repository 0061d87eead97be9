import { validateSerialPort } from '../security'

/** The program ships no driver for serial ports. */
export const isSerialAvailable = () => false

/** For registers on a serial port. Always throws, because nothing can be sent without a driver. */
export async function sendSerial(_request: Uint8Array, path: string): Promise<Uint8Array> {
  const port = validateSerialPort(path)
  throw new Error(
    port.ok
      ? "Seri haberleşme için 'serialport' bağımlılığı gerekir ve kurulu değil. Ağ bağlantısı kullanın ya da bağımlılığı kurun."
      : port.error,
  )
}
