import { defineConfig } from 'vitest/config'

const shared = { resolve: { tsconfigPaths: true } }

export default defineConfig({
  test: {
    env: { TZ: 'Europe/Istanbul' },
    projects: [
      {
        ...shared,
        test: {
          name: 'core',
          // Full of state that lives once for each page or process: every file gets its own.
          include: ['{bridge,main,stand-ins,scripts}/**/*.test.ts', 'renderer/{services,alerts}/**/*.test.{ts,tsx}'],
          environment: 'node',
        },
      },
      {
        ...shared,
        test: {
          name: 'screens',
          include: ['renderer/**/*.test.{ts,tsx}'],
          exclude: ['renderer/{services,alerts}/**'],
          environment: 'happy-dom',
          setupFiles: ['renderer/testSetup.ts'],
          isolate: false,
        },
      },
    ],
  },
})
