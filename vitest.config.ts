import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    projects: [
      {
        extends: './vite.config.ts',
        // Tests that load the application anew need more than the usual 5 s on a busy machine.
        test: { name: 'application', include: ['src/**/*.test.{ts,tsx}'], testTimeout: 20_000 },
      },
      {
        test: {
          name: 'server',
          include: ['server/**/*.test.ts'],
          globalSetup: ['server/testing/setup.ts'],
          testTimeout: 20_000,
          hookTimeout: 60_000,
          // What is done after an answer may take a busy machine more than the usual second.
          expect: { poll: { timeout: 10_000 } },
        },
      },
      {
        // Each file brings its own server and a browser or two.
        test: {
          name: 'journeys',
          include: ['journeys/**/*.journey.ts'],
          globalSetup: ['server/testing/setup.ts', 'journeys/built.ts'],
          testTimeout: 90_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 15_000 } },
          maxWorkers: '50%',
        },
      },
    ],
  },
});
