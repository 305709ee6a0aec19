import { readSettings } from './settings';
import { startServer } from './start';

const settings = readSettings();
const server = await startServer(settings, { development: process.argv.includes('--dev') });
console.log(`Quorvanelle: ${settings.publicUrl}`);

let stopping = false;
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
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
