import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig, type EnvironmentOptions } from 'vite'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Shown on the settings page, so that the support knows which version is installed. Empty outside a git repository. */
const revision = spawnSync('git', ['log', '-1', '--format=%H %cI'], { cwd: at('.'), encoding: 'utf8' }).stdout
const [commit = '', commitDate = ''] = revision?.trim().split(' ') ?? []
process.env.VITE_COMMIT ??= commit
process.env.VITE_COMMIT_DATE ??= commitDate
process.env.VITE_BUILD_TIME = new Date().toISOString()

/**
 * Builds an entry into a single CommonJS file: a sandboxed preload script can't load other files, and where Electron is
 * absent, only a plain `require('electron')` can be answered by its stand-in.
 */
const hostFile = (name: string, entry: string): EnvironmentOptions => ({
  consumer: 'server',
  resolve: { noExternal: true, external: ['electron'] },
  build: {
    ssr: true,
    target: 'node24',
    outDir: at('dist/main'),
    emptyOutDir: false,
    minify: false,
    rolldownOptions: {
      input: { [name]: at(entry) },
      output: { format: 'cjs', codeSplitting: false, entryFileNames: '[name].cjs' },
    },
  },
})

/**
 * Without these groups the first screen would load more than a hundred files, one for each icon that two pages share. A
 * module goes into the first group that matches, with everything it imports.
 */
const SHARED_CHUNKS = [
  { name: 'icons', test: /lucide-react/, minShareCount: 2 },
  { name: 'start', tags: ['$initial' as const] },
  { name: 'frame', test: /renderer\/shell\/layout\/MainLayout/ },
  // Charts, maps and the long table are left out: they are large, and load with the first page that shows one.
  {
    name: 'shared',
    test: /renderer\/(?!features|alerts|print|realtime|ui\/([CcMm](hart|ap)|DataTable))/,
    minShareCount: 24,
  },
  // The first screen doesn't wait for alarms and printing.
  { name: 'session', test: /renderer\/(alerts|print|realtime)\// },
]

export default defineConfig({
  root: at('renderer'),
  // The content server knows files only: relative addresses, no query strings.
  base: './',
  plugins: [react(), tailwindcss()],
  resolve: { tsconfigPaths: true },
  server: { port: 5173, strictPort: true },
  build: {
    outDir: at('dist/renderer'),
    emptyOutDir: true,
    chunkSizeWarningLimit: 600,
    rolldownOptions: {
      output: { codeSplitting: { groups: SHARED_CHUNKS } },
      // `services/session.ts` uses dynamic imports only to break import circles.
      checks: { ineffectiveDynamicImport: false },
    },
  },
  environments: {
    client: { build: { license: { fileName: 'licenses.md' } } },
    main: hostFile('index', 'main/index.ts'),
    preload: hostFile('preload', 'main/preload.ts'),
  },
  builder: {},
})
