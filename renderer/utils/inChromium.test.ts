/*
 * Builds three modules with Vite, serves them from memory to one Chromium page and drives them
 * through functions put on its `window`. The build, the routing and the page load have to finish
 * in that order before the first test, and the tests share the page. Pictures are made, scaled and
 * measured inside the page, and only plain measurements come back to Node. The printing tests wrap
 * `window.open` to replace `print` in the new window, and the download is caught by Playwright's
 * event.
 */
import { readFile } from 'node:fs/promises'
import { type Browser, chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { findChromium } from '../../stand-ins/findChromium'
import type { saveServerFile } from './files'
import type { ShrinkOptions } from './imageScaling'
import type { shrinkImageForUpload } from './images'
import type { printHtml } from './printHtml'

// Pictures, downloads and printed pages need a real browser: a blank page under the program's own content policy, with
// the built modules in it.

declare global {
  interface Window {
    shrink: typeof shrinkImageForUpload
    printHtml: typeof printHtml
    saveServerFile: typeof saveServerFile
  }
}

/**
 * Served as `/main.tsx`. The imports name the built files, which keep their entry names without a
 * hash.
 */
const MAIN = `
  import { shrinkImageForUpload } from './images.js'
  import { printHtml } from './printHtml.js'
  import { saveServerFile } from './files.js'
  Object.assign(window, { shrink: shrinkImageForUpload, printHtml, saveServerFile })`

async function buildScripts(): Promise<Map<string, string>> {
  // Nothing is written to disk. The entries must keep their exports, which a build for a page may
  // otherwise drop, because `MAIN` imports them by name.
  const built = await build({
    configFile: false,
    logLevel: 'error',
    build: {
      write: false,
      rolldownOptions: {
        input: ['images', 'printHtml', 'files'].map(name => `renderer/utils/${name}.ts`),
        preserveEntrySignatures: 'strict',
        output: { entryFileNames: '[name].js' },
      },
    },
  })
  const files = [built].flat().flatMap(bundle => ('output' in bundle ? bundle.output : []))
  // The leading slash makes the keys equal to the URL paths that the route looks up. Chunks hold
  // their text in `code`, assets in `source`.
  return new Map(files.map(file => [`/${file.fileName}`, file.type === 'chunk' ? file.code : String(file.source)]))
}

let browser: Browser
let page: Page

beforeAll(async () => {
  const scripts = await buildScripts()
  scripts.set('/main.tsx', MAIN)
  const html = await readFile('renderer/index.html', 'utf8')
  browser = await chromium.launch({ executablePath: findChromium() })
  page = await browser.newPage()
  // Answers every request of the page, so no server has to run on localhost. A path without a
  // script gets the HTML.
  await page.route('**', (route, request) => {
    const script = scripts.get(new URL(request.url()).pathname)
    return route.fulfill({ contentType: script ? 'text/javascript' : 'text/html', body: script ?? html })
  })
  await page.goto('http://localhost')
  // The module script may still be running after the load. It assigns all three functions
  // together, so waiting for one is enough.
  await page.waitForFunction(() => 'shrink' in window)
})
// Without a browser, because the build or the launch failed, there is nothing to close.
afterAll(() => browser?.close())

interface Picture {
  name?: string
  type?: string
  size: [width: number, height: number]
  /** The right half; the left half is red. Noise hardly compresses. */
  rest?: 'transparent' | 'noise'
  /** Taken with the camera held sideways: the pixels are stored lying down, and the EXIF data note the turn. */
  turned?: boolean
}

/**
 * The function runs in the page and can't see this file's variables: all it needs comes in as the
 * argument, and its result must be serializable.
 */
const shrink = (picture: Picture, options?: ShrinkOptions) =>
  page.evaluate(
    async ([{ name = 'foto.PNG', type = 'image/png', size, rest, turned }, options]) => {
      const canvas = new OffscreenCanvas(...size)
      const context = canvas.getContext('2d')
      if (rest === 'noise') {
        const noise = new ImageData(...size)
        // Every fourth byte is the alpha value and stays at 255, which makes the noise opaque.
        for (let at = 0; at < noise.data.length; at++) noise.data[at] = at % 4 === 3 ? 255 : Math.random() * 256
        context?.putImageData(noise, 0, 0)
      }
      if (context) context.fillStyle = 'red'
      // Comes after the noise, since `putImageData` overwrites the whole canvas.
      context?.fillRect(0, 0, size[0] / 2, size[1])
      const stored = await canvas.convertToBlob({ type })
      const turn = [
        255, 225, 0, 34, 69, 120, 105, 102, 0, 0, 77, 77, 0, 42, 0, 0, 0, 8, 0, 1, 1, 18, 0, 3, 0, 0, 0, 1, 0, 6,
      ]
      // The segment goes right behind the JPEG's two-byte start marker, so `turned` needs the type
      // `image/jpeg`.
      const parts = turned
        ? [stored.slice(0, 2), new Uint8Array([...turn, 0, 0, 0, 0, 0, 0]), stored.slice(2)]
        : [stored]
      const file = new File(parts, name, { type })

      let longestPauseMs = 0
      let last = performance.now()
      // Beats as often as the browser allows. Work that blocks the page delays the next beat, so
      // the longest gap shows the longest freeze.
      const beat = setInterval(() => {
        longestPauseMs = Math.max(longestPauseMs, performance.now() - last)
        last = performance.now()
      })
      const sent = await window.shrink(file, options)
      clearInterval(beat)

      const shown = await createImageBitmap(sent)
      const view = new OffscreenCanvas(shown.width, shown.height).getContext('2d')
      view?.drawImage(shown, 0, 0)
      // Rounds each channel to 0 or 1 to ignore JPEG's small losses: 254,0,0,255 becomes 1,0,0,1.
      const pixel = (x: number, y: number) =>
        [...(view?.getImageData(x, y, 1, 1).data ?? [])].map(v => Math.round(v / 255))
      return {
        unchanged: sent === file,
        file: `${sent.name} ${sent.type}`,
        size: [shown.width, shown.height],
        bytes: sent.size,
        topLeft: pixel(2, 2).join(),
        topRight: pixel(shown.width - 3, 2).join(),
        bottomLeft: pixel(2, shown.height - 3).join(),
        longestPauseMs,
      }
    },
    [picture, options] as const,
  )

test('a large photo shrinks while the page stays alive', async () => {
  // The worker event proves that the picture wasn't scaled by the fallback in the page. 4000 ×
  // 2048 / 6000 gives the height of 1365.
  const [sent] = await Promise.all([shrink({ size: [6000, 4000] }), page.waitForEvent('worker')])
  expect(sent).toMatchObject({ file: 'foto.jpg image/jpeg', size: [2048, 1365], topLeft: '1,0,0,1' })
  expect(sent.longestPauseMs).toBeLessThan(200)
})

// With the default for `keepUpToBytes`, so small a picture would come back unchanged and
// transparent.
test('transparent parts of a photo become white', async () =>
  expect(await shrink({ size: [400, 200], rest: 'transparent' }, { keepUpToBytes: 0 })).toMatchObject({
    size: [400, 200],
    topLeft: '1,0,0,1',
    topRight: '1,1,1,1',
  }))

// Upright, the picture is 200 × 400, and `maxSide` halves it. The red left half ends up on top;
// the empty half was already stored as black, as a JPEG has no transparency.
test('a photo taken sideways stands upright', async () =>
  expect(await shrink({ size: [400, 200], type: 'image/jpeg', turned: true }, { maxSide: 200 })).toMatchObject({
    size: [100, 200],
    topLeft: '1,0,0,1',
    topRight: '1,0,0,1',
    bottomLeft: '0,0,0,1',
  }))

// The larger limit is met by lower quality alone, so the picture keeps its 1024 × 768. The smaller
// one also costs pixels.
test('a scan is pressed towards the limit of its screen, by quality and then by size', async () => {
  const scan = { size: [2000, 1500], rest: 'noise' } satisfies Picture
  const press = (maxBytes: number) => shrink(scan, { maxSide: 1024, quality: 0.7, maxBytes })
  const coarser = await press(100_000)
  expect(coarser.size).toEqual([1024, 768])
  expect(coarser.bytes).toBeLessThanOrEqual(100_000)
  expect((await press(40_000)).size[0]).toBeLessThan(1024)
})

test('small pictures and files of other kinds are sent unchanged', async () => {
  // 2048 is exactly the default limit, so the scale is 1 and the size in bytes decides.
  expect(await shrink({ size: [2048, 1000] })).toMatchObject({ unchanged: true })
  const others = await page.evaluate(async () => {
    // "?" is no readable PNG: scaling fails in the worker and in the page, and the file itself is
    // returned. The other two are turned away by their type.
    const files = ['image/png', 'video/mp4', 'application/pdf'].map(type => new File(['?'], 'dosya', { type }))
    const sent = await Promise.all(files.map(file => window.shrink(file)))
    return sent.map((file, index) => file === files[index])
  })
  expect(others).toEqual([true, true, true])
})

test('a page is printed once its pictures are there, and its scripts never run', async () => {
  const printed = await page.evaluate(
    () =>
      new Promise<unknown>(resolve => {
        const open = window.open.bind(window)
        window.open = (...args) => {
          const view = open(...args)
          // Read at the moment of printing: a width of 7 means that the picture had loaded, and
          // the full title that the script hadn't emptied it.
          const report = () => resolve([view?.document.title, view?.document.images[0]?.naturalWidth])
          if (view) view.print = report
          return view
        }
        const picture = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="7"/>')}`
        const html = `<!doctype html><title>Masa QR Kodları</title><img src='${picture}'><script>document.title = ''</script>`
        window.printHtml(html, { width: 400, height: 600 })
      }),
  )
  expect(printed).toEqual(['Masa QR Kodları', 7])
})

test('a receipt’s window closes after printing', async () => {
  const [receipt] = await Promise.all([
    page.waitForEvent('popup'),
    page.evaluate(() => {
      // The page is shared, so this may be the wrapper of the test before. The `print` set below
      // replaces the one set there.
      const open = window.open.bind(window)
      window.open = (...args) => {
        const view = open(...args)
        // Headless Chromium doesn't print, so `afterprint` has to be sent by hand.
        if (view) view.print = () => void view.dispatchEvent(new Event('afterprint'))
        return view
      }
      window.printHtml('<p>Fiş', { width: 400, height: 600, closes: true })
    }),
  ])
  await expect.poll(() => receipt.isClosed()).toBe(true)
})

test('a server’s file is saved whole under its name', async () => {
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    page.evaluate(() => {
      const headers = { 'content-disposition': "attachment; filename*=UTF-8''%C3%96zet.pdf" }
      // `downloadBlob` revokes the object URL right after the click; five million characters show
      // that the download is complete all the same.
      window.saveServerFile({ data: new Blob(['x'.repeat(5_000_000)]), headers }, 'belge.pdf')
    }),
  ])
  expect(download.suggestedFilename()).toBe('Özet.pdf')
  expect(await readFile(await download.path(), 'utf8')).toHaveLength(5_000_000)
})
