import { chmod } from 'node:fs/promises';
import { join } from 'node:path';
import { readSettings, type Settings } from './settings';
import { startServer } from './start';
import { reasonOf } from './startError';
import { tellStarted } from './watched';

// Whoever reads the log of a server asks first when something happened.
for (const level of ['log', 'warn', 'error'] as const) {
  const write = console[level].bind(console);
  console[level] = (...said: unknown[]) => write(new Date().toISOString(), ...said);
}

/** What people write is for this server alone, also where others have accounts on its machine. */
async function keepToOneself({ dataDir }: Settings): Promise<void> {
  process.umask(0o077);
  for (const name of ['database', 'storage']) {
    // One of an earlier version stands open, and may belong to somebody else.
    await chmod(join(dataDir, name), 0o700).catch(() => {});
  }
}

async function start() {
  try {
    const settings = readSettings();
    await keepToOneself(settings);
    const server = await startServer(settings, { development: process.argv.includes('--dev') });
    console.log(`Quorvanelle: ${settings.publicUrl}`);
    return server;
  } catch (error) {
    console.error(reasonOf(error));
    process.exit(1);
  }
}

const server = await start();
tellStarted();

let stopping = false;
function stop() {
  if (stopping) return;
  stopping = true;
  server.stop().then(
    () => process.exit(0),
    (error) => {
      console.error('[server] could not stop cleanly:', error);
      process.exit(1);
    },
  );
}
// Whoever watched over it may have been ended without a word, perhaps before it was up.
for (const signal of ['SIGINT', 'SIGTERM', 'disconnect'] as const) process.on(signal, stop);
if (process.connected === false) stop();
