// `npm start`: installs and builds what is missing, then serves the application and its backend.
// With --dev the application comes straight from its sources, with hot reload.
import { ensureInstalled } from './install.mjs';

ensureInstalled();
if (!process.argv.includes('--dev')) {
  const { ensureBuilt } = await import('./build.mjs');
  await ensureBuilt();
}
const { register } = await import('tsx/esm/api');
register();
await import('../server/main.ts');
