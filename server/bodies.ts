import type { MiddlewareHandler } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { isApiToken, isKnownApiToken } from './auth/apiTokens';
import { bearerOf, identify } from './auth/identify';
import { REQUEST } from './limits';
import { Refusal, refusalReply } from './refusal';
import type { Services } from './services';

/** What anybody may send. People who are signed in may send far more. */
export const OF_ANYBODY = 100 * 1024;

const much = bodyLimit({ maxSize: REQUEST, onError: tooLarge });

/** Reading a large body keeps everybody waiting, so whoever sends one says first who they are. */
export function limitBodies(services: Services): MiddlewareHandler {
  return async (context, next) => {
    const { raw } = context.req;
    const isOpenEnded = raw.headers.has('transfer-encoding');
    const length = Number(raw.headers.get('content-length'));
    if (length <= OF_ANYBODY && !isOpenEnded) return next();
    if (length > REQUEST) return tooLarge();
    try {
      const token = bearerOf(raw);
      const isOfProgram = isApiToken(token) && (await isKnownApiToken(services, token));
      if (!isOfProgram) await identify(services, token, ['app', 'handover', 'client']);
    } catch (error) {
      if (isOpenEnded) {
        const onError = () => unread(refusalReply(error, 'http'));
        return bodyLimit({ maxSize: OF_ANYBODY, onError })(context, next);
      }
      await letPass(raw);
      throw error;
    }
    return much(context, next);
  };
}

/** A browser hears an answer only once it has sent everything. */
export async function letPass({ body }: Request): Promise<void> {
  if (body && !body.locked) await body.pipeTo(new WritableStream());
}

export function tooLarge(): Response {
  return unread(refusalReply(new Refusal(413, 'El envío es demasiado grande.'), 'http'));
}

/** Where the rest of a request is never read, nothing else can come over the same connection. */
function unread(reply: Response): Response {
  reply.headers.set('connection', 'close');
  return reply;
}
