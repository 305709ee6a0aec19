import { fork } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import type { Browser } from 'playwright-core';
import { callOn, type TestPerson } from '../../server/testing/person';

export interface Setting {
  browser: Browser;
  /** The built application. */
  buildDir: string;
}

/** What a server in a process of its own tells of itself. */
export interface Started {
  url: string;
  /** Where its rows are, unless it holds them itself. */
  databaseUrl: string | null;
  people: Pick<TestPerson, 'id' | 'email' | 'token'>[];
  workspaceId: string;
  /** With `oneOfEach`: something good for every field that any function asks for. */
  fields?: Record<string, unknown>;
}

export interface Wanted {
  buildDir: string;
  people?: number;
  /** How long the team has been at work: nothing stands in its workspace without it. */
  months?: number;
  /** One thing of each kind stands in the workspace, and the rows are held by the server itself, as they mostly are. */
  oneOfEach?: boolean;
}

/** What a server tells while it runs. */
export type Asked = 'worked' | 'queries';

export interface Query {
  text: string;
  values?: unknown[];
}

export interface ServerApart extends Omit<Started, 'people'> {
  people: [TestPerson, ...TestPerson[]];
  /** How many milliseconds of a processor it has taken so far. */
  worked(): Promise<number>;
  /** What it has asked PostgreSQL since this was called last. */
  queries(): Promise<Query[]>;
  stop(): Promise<void>;
  /** Where it no longer answers. */
  kill(): Promise<void>;
}

const running = new Set<ServerApart>();

/** Those of a bench that has failed. */
export async function stopServers(): Promise<void> {
  for (const server of running) await server.stop();
}

/** A server that shares no thread with those who ask it, with a workspace that all people are members of. */
export async function serverApart(wanted: Wanted): Promise<ServerApart> {
  const program = fileURLToPath(new URL('serverProcess.ts', import.meta.url));
  const child = fork(program, [JSON.stringify(wanted)], {
    execArgv: ['--import', 'tsx'],
    env: { ...process.env, ...(wanted.oneOfEach && { TEST_DATABASE_URL: '' }) },
  });
  const ended = once(child, 'exit');
  const started = await Promise.race([once(child, 'message'), ended.then(() => null)]);
  if (!started) throw new Error('The server ended before it had started.');
  const [{ people, ...server }] = started as [Started];
  const call = callOn(server.url);
  const [first, ...others] = people.map(
    (person): TestPerson => ({
      ...person,
      call: (name, input, method) => call(name, input, method, person.token),
    }),
  );
  if (!first) throw new Error('Somebody has to measure.');
  const terms = { documento: 'terminos', version: 'current' };
  for (const person of [first, ...others]) await person.call('registrar-consentimiento', terms);
  const ask = async (what: Asked) => {
    child.send(what);
    const [answer] = await once(child, 'message');
    return answer;
  };
  const apart: ServerApart = {
    ...server,
    people: [first, ...others],
    worked: () => ask('worked'),
    queries: () => ask('queries'),
    async stop() {
      running.delete(apart);
      child.send('stop');
      await ended;
    },
    async kill() {
      running.delete(apart);
      child.kill('SIGKILL');
      await ended;
    },
  };
  running.add(apart);
  return apart;
}
