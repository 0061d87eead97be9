import { execSync } from 'node:child_process'

/** Playwright needs the full path of a browser that it didn't install itself. */
export const findChromium = () =>
  execSync(`command -v ${process.env.CHROMIUM ?? 'chromium'}`, { encoding: 'utf8' }).trim()
