import { useSyncExternalStore } from 'react';
import { askBeforeLeaving } from '../platform/askBeforeLeaving';
import { createSignal } from '../platform/signal';
import { newUuid } from '../platform/uuid';
import { callServerFunction, type Method, ServerFunctionError, SessionExpired } from './caller';
import type { Answer, FunctionName, Sent } from './contract';
import { keptUntilAnswered, nextMoment } from './keptRequests';
import { idsToCome, makersOf, noteMaking, takeMade, withIdsNow } from './madeHere';
import type { SentRequest } from './sentRequest';
import { LateAnswer } from './timeouts';
import { sessionGeneration, storedAccessToken } from './tokens';
import { takeTurn } from './turns';
import { onWindowEvent } from './windowEvents';

/** From one attempt to the next; the last goes on until the server is back. */
const PAUSES_MS = [400, 800, 1500, 3000, 5000];

/**
 * Calls a named function that changes something, again and again until the server answers: it may be
 * restarting, or the line gone. The server knows the request by its id and does it once. Whoever calls
 * shows the change meanwhile, and hears only of a refusal. Where the page goes first, the next one sends it.
 */
export async function callUntilAnswered<Name extends FunctionName, Fields extends object>(
  name: Name,
  fields: Sent<Name, Fields>,
  token?: string | null,
  method?: Method,
): Promise<Answer<Name>> {
  const body = withIdsNow({ request_id: newUuid(), ...fields });
  // Always in the name of the person whose change it is, whoever may have signed in since.
  const bearer = token || storedAccessToken();
  const turn = takeTurn();
  const request: SentRequest = {
    name,
    body,
    method,
    turn: turn?.key,
    at: nextMoment(),
    makes: takeMade(),
    after: makersOf(body),
  };
  const send = () =>
    untilAnswered(() => callServerFunction(name, withIdsNow(body), bearer, method));
  const ready = [turn?.comes, idsToCome(body)].filter((each) => each != null);
  const reply = keptUntilAnswered(request, () =>
    ready.length > 0 ? Promise.all(ready).then(send) : send(),
  );
  noteMaking(request, reply);
  return reply;
}

/** The same for any other change that does no harm where it arrives twice. */
export const untilAnswered = <Reply>(send: () => Promise<Reply>) => repeated(send, awaitServer);

/** The same for what is only read: nobody has to know that it waits. */
export const readUntilAnswered = <Reply>(read: () => Promise<Reply>) => repeated(read, () => noop);

const noop = () => {};

/** `onWaiting` returns what ends the waiting. */
async function repeated<Reply>(
  send: () => Promise<Reply>,
  onWaiting: () => () => void,
): Promise<Reply> {
  const session = sessionGeneration();
  const mayRepeat = (error: unknown) => isWithoutAnswer(error) && session === sessionGeneration();
  try {
    return await send();
  } catch (error) {
    if (!mayRepeat(error)) throw error;
  }
  const endWaiting = onWaiting();
  try {
    for (let attempt = 0; ; attempt++) {
      await pause(PAUSES_MS[attempt] ?? PAUSES_MS.at(-1));
      if (session !== sessionGeneration()) throw new SessionExpired();
      try {
        return await send();
      } catch (error) {
        if (!mayRepeat(error)) throw error;
      }
    }
  } finally {
    endWaiting();
  }
}

/**
 * Nobody knows then whether the server did it. Proxies answer in its place, in words of their own; what it
 * says itself is an answer, unless its database is away.
 */
export function isWithoutAnswer(error: unknown): boolean {
  if (error instanceof SessionExpired) return error.isForNow;
  if (!(error instanceof ServerFunctionError)) {
    return [TypeError, SyntaxError, LateAnswer].some((kind) => error instanceof kind);
  }
  const { status, data, code } = error;
  return code === 'base_caida' || ([502, 503, 504].includes(status) && data.success !== false);
}

/** The network or the server may be back long before the pause is over. */
function pause(length?: number): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      window.removeEventListener('online', end);
      stopListening();
      resolve();
    };
    const timer = setTimeout(end, length);
    window.addEventListener('online', end);
    const stopListening = onWindowEvent('qv:servidor-de-vuelta', end);
  });
}

let waiting = 0;
const changed = createSignal();

function awaitServer(): () => void {
  count(1);
  const leaveFreely = askBeforeLeaving();
  return () => {
    leaveFreely();
    count(-1);
  };
}

function count(more: number) {
  waiting += more;
  changed.tell();
}

/** Whether changes wait for a server that doesn't answer. */
export const useIsServerAwaited = (): boolean =>
  useSyncExternalStore(changed.listen, () => waiting > 0);
