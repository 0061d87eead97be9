import { defineConfig } from 'vitest/config'
import { hasOwnMachine, ownMachine } from './e2e/ownMachine.ts'

const shared = { resolve: { tsconfigPaths: true } }

/** Generous limits: the machine runs many tests at once, and may be busy with other work. */
const patience = { testTimeout: 300_000, hookTimeout: 120_000, expect: { poll: { timeout: 60_000 } } }

export default defineConfig({
  test: {
    // No test searches the network for printers.
    // Without a language Chromium calls every saved file "download".
    env: { TZ: 'Europe/Istanbul', LANG: 'C.UTF-8', KORVANTA_PRINTER_SUBNETS: '127.0.0' },
    projects: [
      {
        ...shared,
        test: {
          name: 'core',
          // These modules hold state for a whole page or process, so every test file gets its own.
          include: [
            '{bridge,main,stand-ins,scripts}/**/*.test.ts',
            'renderer/{services,realtime,print,alerts}/**/*.test.{ts,tsx}',
          ],
          environment: 'node',
          ...patience,
        },
      },
      {
        ...shared,
        test: {
          name: 'screens',
          // No `exclude` here: it would override the one of the command line.
          include: ['renderer/{*,!(services|realtime|print|alerts)/**/*}.test.{ts,tsx}'],
          // A screen's timer may send a request after its test has ended: it must not leave this computer.
          env: { VITE_SERVER_URL: 'https://127.0.0.1' },
          environment: 'happy-dom',
          // Screens in a frame request fonts from other servers. These requests count as successful.
          // A download must not change the address of the page, as it would by default.
          environmentOptions: {
            happyDOM: {
              settings: {
                handleDisabledFileLoadingAsSuccess: true,
                navigation: { disableFallbackToSetURL: true },
              },
            },
          },
          ...patience,
          setupFiles: ['renderer/testSetup.ts'],
          isolate: false,
        },
      },
      {
        ...shared,
        test: {
          name: 'stories',
          include: ['e2e/**/*.story.ts'],
          environment: 'node',
          globalSetup: 'scripts/buildForStories.mjs',
          ...patience,
          // Each story keeps almost two cores busy: with more workers, stories would exceed their time limits.
          maxWorkers: '60%',
          // Vitest runs projects with different numbers of workers one after another, in this order.
          sequence: { groupOrder: 1 },
          // Two programs on one machine would want the same port.
          ...(hasOwnMachine ? { pool: ownMachine } : { fileParallelism: false }),
        },
      },
      {
        ...shared,
        test: {
          name: 'bench',
          include: ['{e2e,renderer}/**/*.bench.ts'],
          environment: 'node',
          globalSetup: 'scripts/buildForStories.mjs',
          testTimeout: 300_000,
          // Nothing else may run while time is measured.
          fileParallelism: false,
          ...(hasOwnMachine ? { pool: ownMachine } : {}),
        },
      },
    ],
  },
})
