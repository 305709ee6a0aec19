import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Page,
} from 'playwright-core';
import { afterAll, beforeAll } from 'vitest';
import { findChromium } from '../scripts/chromium.mjs';
import { openEmbedded } from '../server/database/embedded';
import { readSettings, type Settings } from '../server/settings';
import { type RunningServer, startServer } from '../server/start';
import { preparedDatabase } from '../server/testing/prepared';

export interface Stage {
  /** Address of the running application. */
  url: string;
  server: RunningServer;
  /** A browser profile of its own: another person, or the same one on another device. */
  profile(options?: BrowserContextOptions): Promise<Profile>;
  /** The newest mail to an address, once it is there. */
  mailTo(address: string): Promise<{ text: string; link: string }>;
  /** Stops the server, until `restart`. */
  stop(): Promise<void>;
  /** Stops the server where it runs, and starts it again on the same data and address. */
  restart(overrides?: Partial<Settings>): Promise<void>;
}

export interface Profile extends BrowserContext {
  open(path?: string): Promise<Page>;
  /** What the pages of this profile wrote to the console as errors. */
  errors: string[];
}

/**
 * Sets up a server with an empty database and a browser for the stories of one file. `hears` is the sound
 * file that its microphone plays again and again; without one it beeps.
 */
export function stage(
  overrides: Partial<Settings> = {},
  { hears }: { hears?: string } = {},
): Stage {
  let browser: Browser;
  let server: RunningServer;
  let settings: Settings;
  const profiles: BrowserContext[] = [];

  let isRunning = false;
  const stop = async () => {
    if (isRunning) await server.stop();
    isRunning = false;
  };
  const start = async (prepared?: Blob) => {
    server = await startServer(settings, {
      database: await openEmbedded(join(settings.dataDir, 'database'), prepared),
    });
    isRunning = true;
    const { port } = new URL(server.url);
    settings.port = Number(port);
    settings.publicUrl = server.url;
  };

  beforeAll(async () => {
    const dataDir = await mkdtemp(join(tmpdir(), 'quorvanelle-journey-'));
    const { BUILD_DIR } = process.env;
    settings = { ...readSettings({ BUILD_DIR }), port: 0, dataDir, ...overrides };
    const executablePath = findChromium();
    [browser] = await Promise.all([
      chromium.launch({
        ...(executablePath ? { executablePath } : {}),
        args: [
          ...['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream'],
          ...(hears ? [`--use-file-for-fake-audio-capture=${hears}`] : []),
        ],
      }),
      preparedDatabase().then(start),
    ]);
  });

  afterAll(async () => {
    await Promise.all(profiles.map((profile) => profile.close()));
    await browser?.close();
    await stop();
    await rm(settings.dataDir, { recursive: true, force: true });
  });

  return {
    get url() {
      return server.url;
    },
    get server() {
      return server;
    },
    async profile(options = {}) {
      const context = await browser.newContext({ locale: 'es-AR', timezoneId: 'UTC', ...options });
      profiles.push(context);
      const errors: string[] = [];
      context.on('console', (message) => {
        if (message.type() === 'error') errors.push(message.text());
      });
      context.on('weberror', (error) => errors.push(String(error.error())));
      return Object.assign(context, {
        errors,
        async open(path = '/') {
          const page = await context.newPage();
          await page.goto(server.url + path);
          return page;
        },
      });
    },
    async mailTo(address) {
      const outbox = join(settings.dataDir, 'outbox');
      for (let attempt = 0; attempt < 100; attempt++) {
        // Those that are still being written are hidden.
        const names = (await readdir(outbox).catch(() => [])).filter((name) =>
          /^[^.].*\.eml$/.test(name),
        );
        for (const name of names.sort().reverse()) {
          const text = await readFile(join(outbox, name), 'utf8');
          if (!new RegExp(`^To:.*${address}`, 'im').test(text)) continue;
          return { text, link: text.match(/https?:\/\/[^\s"<>]+/)?.[0] ?? '' };
        }
        await new Promise((resolve) => setTimeout(resolve, 50));
      }
      throw new Error(`No mail to ${address}`);
    },
    stop,
    async restart(changes = {}) {
      await stop();
      Object.assign(settings, changes);
      await start();
    },
  };
}
