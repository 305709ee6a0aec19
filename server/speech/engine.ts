import type { ChildProcess } from 'node:child_process';
import type { Transcript } from '../../src/records/speech';
import { answerOf, ProcessEnded, startProcess } from '../ownProcess';

/** What the engine's process is asked, and what it answers. */
export interface EngineRequest {
  audio: Uint8Array;
  /** Tells the form of the sound by its ending. */
  name: string;
  language: string;
  translate: boolean;
  prompt: string;
  words: boolean;
}
export type EngineReply = { transcript: Transcript } | { unreadable: true } | { failed: string };
/** The first thing that the process says: whether the engine runs on this machine at all. Then, whether its model does. */
export type EngineGreeting = { works: boolean };

/** Not a matter of the sound: nothing can be heard with this model. */
export class BrokenModel extends Error {}

export interface Engine {
  works(): Promise<boolean>;
  /** One piece after the other. Those that nobody waits for any more are left out. */
  transcribe(request: EngineRequest, signal: AbortSignal): Promise<EngineReply>;
  stop(): void;
}

interface Running {
  child: ChildProcess;
  works: Promise<boolean>;
  hasModel: boolean;
}

const file = new URL('./engineProcess.ts', import.meta.url);

/** With the model loaded it holds hundreds of megabytes. */
const IDLE = 10 * 60_000;
const LONGEST = 5 * 60_000;

/**
 * The engine blocks whatever thread it runs on, and its native code ends the whole process where it meets
 * something unforeseen. So it has a process of its own, which comes when it is needed and goes when it isn't.
 */
export function createEngine(model: string, threads: number): Engine {
  let running: Running | null = null;
  let idle: NodeJS.Timeout | undefined;
  let last: Promise<unknown> = Promise.resolve();

  function start() {
    const child = startProcess(file, [model, String(threads)]);
    child.once('exit', () => {
      if (running?.child === child) running = null;
    });
    const works = answerOf<EngineGreeting>(child, LONGEST).then(
      (greeting) => greeting.works,
      () => false,
    );
    return { child, works, hasModel: false };
  }

  function stop(): void {
    clearTimeout(idle);
    running?.child.kill('SIGKILL');
    running = null;
  }

  function use() {
    clearTimeout(idle);
    idle = setTimeout(stop, IDLE).unref();
    running ??= start();
    return running;
  }

  async function transcribe(request: EngineRequest): Promise<EngineReply> {
    const { child } = await withModel();
    const reply = answerOf<EngineReply>(child, LONGEST);
    child.send(request);
    return reply;
  }

  /** A file with a damaged head ends the process instead of failing: that counts when it happens again. */
  async function withModel(isSecond = false): Promise<Running> {
    const process = use();
    if (!(await process.works)) throw new ProcessEnded('The speech engine is missing');
    if (process.hasModel) return process;
    const greeting = answerOf<EngineGreeting>(process.child, LONGEST);
    process.child.send('load');
    try {
      process.hasModel = (await greeting).works;
    } catch (error) {
      if (!isSecond) return withModel(true);
      throw new BrokenModel(model, { cause: error });
    }
    if (!process.hasModel) throw new BrokenModel(model);
    return process;
  }

  return {
    works: () => use().works,
    transcribe(request, signal) {
      const answer = last.then(() => {
        signal.throwIfAborted();
        return transcribe(request);
      });
      last = answer.catch(() => {});
      return answer;
    },
    stop,
  };
}
