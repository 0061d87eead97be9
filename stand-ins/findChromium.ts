import { execSync } from 'node:child_process'

/** Playwright wants the whole path of a browser that it didn't bring itself. */
export const findChromium = () =>
  execSync(`command -v ${process.env.CHROMIUM ?? 'chromium'}`, { encoding: 'utf8' }).trim()
