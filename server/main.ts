import { readSettings } from './settings';
import { startServer } from './start';
import { reasonOf } from './startError';
import { tellStarted } from './watched';

// Whoever reads the log of a server asks first when something happened.
for (const level of ['log', 'warn', 'error'] as const) {
  const write = console[level].bind(console);
  console[level] = (...said: unknown[]) => write(new Date().toISOString(), ...said);
}

async function start() {
  try {
    const settings = readSettings();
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
// Whoever watched over it may have been ended without a word.
for (const signal of ['SIGINT', 'SIGTERM', 'disconnect'] as const) {
  process.on(signal, () => {
    if (stopping) return;
    stopping = true;
    server.stop().then(
      () => process.exit(0),
      (error) => {
        console.error('[server] could not stop cleanly:', error);
        process.exit(1);
      },
    );
  });
}
