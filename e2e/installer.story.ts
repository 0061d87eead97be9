/*
 * Builds the Linux package, compares the files in its archive with a fixed list, and then starts
 * the program from the unpacked archive up to the welcome message.
 */
import { execFileSync } from 'node:child_process'
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { extractAll, listPackage } from '@electron/asar'
import { expect, test } from 'vitest'
import { makeFolder, startProgram } from './program'
import { signIn } from './steps'

test('the installer packs the whole program, which runs by itself', async () => {
  const [electronDist, output, resources] = [makeFolder(), makeFolder(), makeFolder()]
  // An empty file replaces Electron's own program, which can't be downloaded on every test computer.
  writeFileSync(join(electronDist, 'electron'), '', { mode: 0o755 })
  const options = [`-c.electronDist=${electronDist}`, `-c.directories.output=${output}`]
  execFileSync('npx', ['electron-builder', '--linux', 'dir', '--config', 'installer/config.json', ...options])

  const archive = join(output, 'linux-unpacked/resources/app.asar')
  // The files under `assets` are left out of the comparison, and the next filter drops folders by
  // keeping paths with a file extension. Any other extra or absent file fails the test.
  const packed = listPackage(archive, { isPack: false }).filter(path => !/^\/dist\/renderer\/assets\//.test(path))
  expect(packed.filter(path => /\.\w+$/.test(path)).sort()).toEqual([
    '/dist/main/index.cjs',
    '/dist/main/preload.cjs',
    '/dist/renderer/index.html',
    '/dist/renderer/licenses.md',
    '/package.json',
  ])
  // This folder holds nothing but the archive's contents, so a module that wasn't packed would be
  // missed at the start.
  const folder = join(resources, 'app')
  extractAll(archive, folder)
  const { page } = await startProgram({ folder })
  await signIn(page, 'selin@ihlamur.test')
  await page.getByRole('status').getByText('Hos geldiniz').waitFor()
})
