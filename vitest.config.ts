import { defineConfig } from 'vitest/config'
import { hasOwnMachine, ownMachine } from './e2e/ownMachine.ts'

const shared = { resolve: { tsconfigPaths: true } }

export default defineConfig({
  test: {
    // No test searches the network for printers.
    env: { TZ: 'Europe/Istanbul', KORVANTA_PRINTER_SUBNETS: '127.0.0' },
    projects: [
      {
        ...shared,
        test: {
          name: 'core',
          // Full of state that lives once for each page or process: every file gets its own.
          include: [
            '{bridge,main,stand-ins,scripts}/**/*.test.ts',
            'renderer/{services,realtime,print,alerts}/**/*.test.{ts,tsx}',
          ],
          environment: 'node',
          // Many start the whole demo server, on a machine that runs many tests at once.
          testTimeout: 20_000,
        },
      },
      {
        ...shared,
        test: {
          name: 'screens',
          include: ['renderer/**/*.test.{ts,tsx}'],
          exclude: ['renderer/{services,realtime,print,alerts}/**'],
          environment: 'happy-dom',
          // Screens in a frame ask for fonts from outside.
          environmentOptions: { happyDOM: { settings: { handleDisabledFileLoadingAsSuccess: true } } },
          // Whole journeys through the program, on a machine that runs many of them at once.
          testTimeout: 40_000,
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
          testTimeout: 120_000,
          expect: { poll: { timeout: 15_000 } },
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
