import { readdir } from 'node:fs/promises';
import type { Database } from './database/database';
import { sql } from './database/sql';
import { type Repeated, repeat } from './repeat';
import type { Services } from './services';

/** Work that the server does by itself, again and again. */
export interface Job {
  name: string;
  /** From one round to the next. Rounds begin at full hours and their parts, a day's at midnight, in UTC. */
  minutes: number;
  /** Fails as a whole or not at all: what is about many takes care of each. */
  run(services: Services, round: Date, stopping: AbortSignal): Promise<unknown>;
}

const folder = new URL('./jobs/', import.meta.url);
const LOOK_EVERY = 30_000;

/** Every job, found in the folder of jobs: a new file there is all it takes. */
export async function loadJobs(): Promise<Job[]> {
  const files = (await readdir(folder)).filter((name) => /^[^.]+\.ts$/.test(name)).sort();
  const modules = await Promise.all(
    files.map((name) => import(new URL(name, folder).href) as Promise<Record<string, unknown>>),
  );
  return modules.flatMap((module) => Object.values(module)).filter(isJob);
}

export function startJobs(services: Services): Repeated {
  const jobs = loadJobs();
  const rounds = repeat('jobs', LOOK_EVERY, async () => {
    for (const job of await jobs) {
      const round = roundOf(job, new Date());
      if (!(await takeRound(services.db, job, round))) continue;
      services.background.run(job.name, (stopping) => job.run(services, round, stopping));
    }
  });
  return {
    async stop() {
      await rounds.stop();
      // A server may stop before it has them all.
      await jobs;
    },
  };
}

export function roundOf({ minutes }: Pick<Job, 'minutes'>, now: Date): Date {
  const length = minutes * 60_000;
  return new Date(Math.floor(now.getTime() / length) * length);
}

/**
 * Whether this process is the one that does this round. A round that is still to come was taken by a clock
 * that was wrong for a while; those of several machines differ by less than the five minutes.
 */
export async function takeRound(
  db: Database,
  { name }: Pick<Job, 'name'>,
  round: Date,
): Promise<boolean> {
  const taken = await db.run(sql`
    insert into job_rounds (name, round) values (${name}, ${round.toISOString()})
    on conflict (name) do update set round = excluded.round
    where job_rounds.round < excluded.round or job_rounds.round > now() + interval '5 minutes'`);
  return taken > 0;
}

const isJob = (value: unknown): value is Job =>
  typeof value === 'object' && value !== null && 'run' in value && 'minutes' in value;
