import { appendFileSync, readFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { join, resolve } from 'node:path'

/** How this start differs from an installed program's. Passed as JSON in the variable `DESKTOP_STAND_IN`. */
export interface StandInOptions {
  /** False: the program runs from its source tree and takes its page from the development server. */
  packaged?: boolean
  /** False: as on a computer without a key store. */
  keyStore?: boolean
  /**
   * A file for one line of JSON for each thing that only a real desktop could do, such as flashing a taskbar button.
   */
  record?: string
}

export const options: StandInOptions = { packaged: true, ...JSON.parse(process.env.DESKTOP_STAND_IN ?? '{}') }

/** Called like Electron: with the program's folder, then the program's own arguments. */
const [node = '', , folder = '.', ...args] = process.argv
export const programFolder = resolve(folder)
export const programArguments = options.packaged ? [node, ...args] : [node, folder, ...args]
export const program: { productName: string; version: string; main: string } = JSON.parse(
  readFileSync(join(programFolder, 'package.json'), 'utf8'),
)

function switchValue(name: string) {
  const start = `--${name}=`
  return args.find(argument => argument.startsWith(start))?.slice(start.length)
}

export const userDataFolder =
  switchValue('user-data-dir') ?? join(process.env.XDG_CONFIG_HOME ?? join(homedir(), '.config'), program.productName)
export const debuggingPort = switchValue('remote-debugging-port')

const { DISPLAY, WAYLAND_DISPLAY } = process.env
export const headless = process.platform === 'linux' && !DISPLAY && !WAYLAND_DISPLAY

export function record(what: string, detail?: unknown) {
  if (options.record) appendFileSync(options.record, `${JSON.stringify({ what, detail })}\n`)
}
