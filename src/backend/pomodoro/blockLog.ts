import { readJson, removeKey, writeJson } from '../../platform/storage';
import type { PomodoroBlock } from '../../records/pomodoro';
import { pomodoroLogGet, pomodoroLogPost } from '../calls/workspaces';
import { storedUser } from '../tokens';
import { currentConnection, ORIGIN } from './connection';

const QUEUE_KEY = 'qv_pomodoro_pendientes';
const SENT_KEY = 'qv_pomodoro_mandados';
const SHORTEST_MS = 30_000;
const MOST_QUEUED = 50;
const MOST_REMEMBERED = 80;

/** A block waits under the name of whoever worked it: it is never sent with another's token. */
type QueuedBlock = PomodoroBlock & { usuario: string };

let sending = false;

const storedList = <Entry>(key: string): Entry[] => {
  const list = readJson(key);
  return Array.isArray(list) ? list : [];
};
const queue = () => storedList<QueuedBlock>(QUEUE_KEY);
const sentEnds = () => storedList<number>(SENT_KEY);

/**
 * The queue lives in the storage alone, which other tabs write too, and a block stays in it until
 * the server has it.
 */
function storeQueue(blocks: QueuedBlock[]): void {
  if (blocks.length > 0) writeJson(QUEUE_KEY, blocks.slice(-MOST_QUEUED));
  else removeKey(QUEUE_KEY);
}

const isSame = (one: QueuedBlock, other: QueuedBlock) =>
  one.finMs === other.finMs && one.usuario === other.usuario;

export function queuePomodoroBlock(block: PomodoroBlock): void {
  const usuario = currentConnection()?.userId ?? storedUser()?.id;
  const { inicioMs, finMs } = block;
  if (!usuario || !inicioMs || !finMs || finMs - inicioMs < SHORTEST_MS) return;
  if (sentEnds().includes(finMs)) return;
  const queued = { ...block, origen: ORIGIN, usuario };
  storeQueue([...queue().filter((other) => !isSame(other, queued)), queued]);
  void flushPomodoroBlocks();
}

/** Sends what waits for this user. What fails goes out with the next block or connection. */
export async function flushPomodoroBlocks(): Promise<void> {
  const connection = currentConnection();
  if (sending || !connection) return;
  const own = queue().filter(({ usuario }) => usuario === connection.userId);
  if (own.length === 0) return;

  sending = true;
  const stored = await pomodoroLogPost(
    own.map(({ usuario, ...block }) => block),
    connection.token,
  ).then(
    () => true,
    () => false,
  );
  sending = false;
  if (stored) {
    storeQueue(queue().filter((waiting) => !own.some((block) => isSame(block, waiting))));
    if (currentConnection()?.userId === connection.userId) rememberSent(own);
  }
  // Blocks that came meanwhile, or another user's turn.
  if (stored || currentConnection() !== connection) await flushPomodoroBlocks();
}

function rememberSent(blocks: QueuedBlock[]): void {
  const ends = new Set([...sentEnds(), ...blocks.map(({ finMs }) => finMs)]);
  writeJson(SENT_KEY, [...ends].slice(-MOST_REMEMBERED));
}

export const forgetSentBlocks = () => removeKey(SENT_KEY);

/** The logged blocks between two times, or null when they can't be read. */
export async function getPomodoroLog(desde: number, hasta: number, token?: string | null) {
  const bearer = token || currentConnection()?.token;
  if (!bearer) return null;
  return pomodoroLogGet(desde, hasta, bearer).catch(() => null);
}
