import { strict } from './strict'

const switches = new Map<string, string>()

class CommandLine implements Pick<Electron.CommandLine, 'appendSwitch'> {
  appendSwitch(name: string, value = '') {
    if (name !== 'lang') throw new Error(`The desktop stand-in has no switch ${name}`)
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
