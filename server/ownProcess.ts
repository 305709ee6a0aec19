import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { createRequire } from 'node:module';
import { pathToFileURL } from 'node:url';

const loader = pathToFileURL(createRequire(import.meta.url).resolve('tsx')).href;

/** The process is gone, by itself or because it took too long. */
export class ProcessEnded extends Error {}

/**
 * Runs a file of the server in a process of its own, for what may block a thread for long or end all that
 * runs beside it. It talks by messages.
 */
export function startProcess(file: URL, args: readonly string[], options: string[] = []) {
  return fork(file, args, {
    execArgv: ['--import', loader, ...options],
    serialization: 'advanced',
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
}

/** The next thing that the process says. It has so many milliseconds, and is ended after them. */
export async function answerOf<Answer>(child: ChildProcess, longest: number): Promise<Answer> {
  const over = new AbortController();
  const limit = setTimeout(() => child.kill('SIGKILL'), longest).unref();
  const ended = once(child, 'exit', { signal: over.signal }).then(([code, signal]) => {
    throw new ProcessEnded(`It ended: ${signal ?? code}`);
  });
  try {
    const [answer] = await Promise.race([once(child, 'message', { signal: over.signal }), ended]);
    return answer;
  } finally {
    clearTimeout(limit);
    ended.catch(() => {});
    over.abort();
  }
}
