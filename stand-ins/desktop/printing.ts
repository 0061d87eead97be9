/*
 * Prints a page by letting Chromium turn it into a PDF, which goes to the `lp` command or, where
 * no printer is found, into a folder. `listPrinters` makes that choice for `printPage` too, so
 * both agree on whether there is a printer.
 */
import { execFile } from 'node:child_process'
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { promisify } from 'node:util'
import type { Channel } from './chromium'
import { userDataFolder } from './options'

const run = promisify(execFile)

const MICROMETRES_PER_INCH = 25_400
const A4 = { width: 210_000, height: 297_000 }

/** Stands for a printer where the computer has no print system or no printer: documents are saved as PDF files. */
const PDF_FOLDER = { name: 'PDF', displayName: 'PDF klasörü', description: '', options: {} }

/** The printers of CUPS. `lpstat` fails when there are none. */
export async function listPrinters(): Promise<Electron.PrinterInfo[]> {
  try {
    // The patterns below look for English words, so the output must not follow the user's
    // language.
    const { stdout } = await run('lpstat', ['-l', '-p'], { env: { ...process.env, LC_ALL: 'C' } })
    // What precedes the first `printer ` is dropped. A part that begins `Kasa is idle` gives the
    // name `Kasa`.
    const [, ...printers] = stdout.split(/^printer /m)
    return printers.map(text => {
      const [name = ''] = text.split(' ')
      const description = /^\s*Description: (.+)$/m.exec(text)?.[1] ?? ''
      return { name, displayName: description || name, description, options: {} }
    })
  } catch {
    return [PDF_FOLDER]
  }
}

export async function printPage(page: Channel, options: Electron.WebContentsPrintOptions) {
  const { deviceName, pageSize, printBackground } = options
  // A size given by name counts as A4 here: 210,000 / 25,400 is about 8.27 inches wide.
  const { width, height } = typeof pageSize === 'object' ? pageSize : A4
  const { data } = await page.send('Page.printToPDF', {
    printBackground,
    paperWidth: width / MICROMETRES_PER_INCH,
    paperHeight: height / MICROMETRES_PER_INCH,
    preferCSSPageSize: !pageSize,
    marginTop: 0,
    marginRight: 0,
    marginBottom: 0,
    marginLeft: 0,
  })
  const pdf = Buffer.from(data, 'base64')
  const [printer] = await listPrinters()
  // Compares the object itself, so a real printer called PDF isn't mistaken for the folder.
  if (printer === PDF_FOLDER) {
    const folder = join(userDataFolder, 'printed')
    mkdirSync(folder, { recursive: true })
    writeFileSync(join(folder, `${new Date().toISOString().replaceAll(':', '-')}.pdf`), pdf)
    return
  }
  const printed = run('lp', [...(deviceName ? ['-d', deviceName] : []), '-'])
  // `-` makes `lp` read the document from its input, and it waits until that input ends.
  printed.child.stdin?.end(pdf)
  await printed
}
