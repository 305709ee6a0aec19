import { COSTLY_CALLS, COSTLY_CALLS_WAITING } from './limits';
import { Refusal, refuse } from './refusal';

/** Whoever records goes on being heard, and finds tasks, while a model writes for them. */
export type Costly = 'model' | 'speech' | 'comparing';

interface Line {
  underWay: number;
  waiting: (() => void)[];
}

const lines = new Map<string, Line>();

/**
 * Does a person's costly work a few pieces at a time and the others in their turn: nobody uses up what the
 * server, or its owner's keys, can do for all. `behind` tells of work that goes on after its result.
 */
export async function inTurn<Result>(
  [kind, userId]: readonly [Costly, string],
  signal: AbortSignal,
  work: () => Promise<Result>,
  behind: (result: Result) => Promise<void> | undefined = () => undefined,
): Promise<Result> {
  const name = `${kind} ${userId}`;
  const line = lines.get(name) ?? { underWay: 0, waiting: [] };
  lines.set(name, line);
  if (line.underWay < COSTLY_CALLS) line.underWay += 1;
  else await waitIn(line, signal);

  let goesOn: Promise<void> | undefined;
  try {
    const result = await work();
    goesOn = behind(result);
    return result;
  } finally {
    const end = () => endIn(line, name);
    if (goesOn) goesOn.then(end, end);
    else end();
  }
}

function endIn(line: Line, name: string): void {
  const next = line.waiting.shift();
  if (next) next();
  else line.underWay -= 1;
  if (line.underWay === 0) lines.delete(name);
}

function waitIn({ waiting }: Line, signal: AbortSignal): Promise<void> {
  if (waiting.length >= COSTLY_CALLS_WAITING) {
    refuse(429, 'Hay demasiados pedidos tuyos en marcha. Esperá a que terminen.');
  }
  return new Promise((resolve, reject) => {
    const leave = () => {
      waiting.splice(waiting.indexOf(enter), 1);
      reject(new Refusal(400, 'El envío se cortó.'));
    };
    const enter = () => {
      signal.removeEventListener('abort', leave);
      resolve();
    };
    waiting.push(enter);
    signal.addEventListener('abort', leave, { once: true });
  });
}
