import { getConnInfo } from '@hono/node-server/conninfo';
import type { MiddlewareHandler } from 'hono';

const addresses = new WeakMap<Request, string>();

/** Notes where each request comes from; what answers it sees the request alone. */
export const noteCallerAddress: MiddlewareHandler = (context, next) => {
  const peer = getConnInfo(context).remote.address ?? '';
  const forwarded = context.req.header('x-forwarded-for')?.split(',').at(-1)?.trim();
  // Only a proxy on this machine is believed about whom it speaks for.
  const viaProxy = forwarded && /^(::ffff:)?127\.|^::1$/.test(peer);
  addresses.set(context.req.raw, viaProxy ? forwarded : peer);
  return next();
};

export function callerAddress(request: Request): string {
  return addresses.get(request) ?? '';
}
