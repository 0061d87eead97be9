import type { Channel } from './chromium'
export async function listPrinters(): Promise<Electron.PrinterInfo[]> {
  return []
}
export async function printPage(_page: Channel, _options: Electron.WebContentsPrintOptions) {}
