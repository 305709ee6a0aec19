// Plain Node, nothing installed yet: brings node_modules in line with the lock file.
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { delimiter, dirname } from 'node:path';

const root = new URL('../', import.meta.url);

export function ensureInstalled() {
  if (isInstalled()) return;
  console.log('Installing packages…');
  // A service manager often knows Node by its whole path alone, and npm lies beside it.
  process.env.PATH = [process.env.PATH, dirname(process.execPath)].join(delimiter);
  const npm = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (npm.error) console.error(`npm can't be run: ${npm.error.message}`);
  if (npm.status !== 0) process.exit(npm.status ?? 1);
}

/** npm keeps a list of what it put into node_modules; packages for other systems are missing there by right. */
function isInstalled() {
  const installed = packagesIn('node_modules/.package-lock.json');
  return Object.entries(packagesIn('package-lock.json')).every(
    ([path, { version, optional }]) =>
      path === '' || optional || installed[path]?.version === version,
  );
}

function packagesIn(lockFile) {
  try {
    return JSON.parse(readFileSync(new URL(lockFile, root), 'utf8')).packages;
  } catch {
    return {};
  }
}
