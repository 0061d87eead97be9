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

/** English unless the program says otherwise, as on many a computer. Chromium on Linux takes it from the environment. */
export const languageVariables = () => ({ LANGUAGE: switches.get('lang') ?? 'en', LC_ALL: 'C.UTF-8' })
