// `npm start`: installs and builds what is missing, then serves the application and its backend, and starts
// them again where they end by themselves.
// With --dev the application comes straight from its sources, with hot reload.
import { ensureInstalled } from './install.mjs';

ensureInstalled();
if (!process.argv.includes('--dev')) {
  const { ensureBuilt } = await import('./build.mjs');
  await ensureBuilt();
}
const { watch } = await import('./watch.mjs');
watch(new URL('../server/main.ts', import.meta.url), process.argv.slice(2));
