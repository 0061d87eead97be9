import { strict } from './strict'

const switches = new Map<string, string>()

class CommandLine implements Pick<Electron.CommandLine, 'appendSwitch'> {
  appendSwitch(name: string, value = '') {
    switches.set(name, value)
  }
}

strict('app.commandLine', CommandLine.prototype)

export const commandLine = new CommandLine()

/**
 * Chromium on Linux takes its language from the environment. English unless the program sets `lang`, as on many
 * computers.
 */
export const languageVariables = () => ({ LANGUAGE: switches.get('lang') ?? 'en', LC_ALL: 'C.UTF-8' })

/** Electron hands every switch on to its Chromium. */
export const programSwitches = () => [...switches].map(([name, value]) => `--${name}=${value}`)
