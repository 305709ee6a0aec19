import { isIP } from 'node:net';
import { getConnInfo } from '@hono/node-server/conninfo';
import type { MiddlewareHandler } from 'hono';

const addresses = new WeakMap<Request, string>();

/** Notes where each request comes from; what answers it sees the request alone. */
export const noteCallerAddress: MiddlewareHandler = (context, next) => {
  const peer = getConnInfo(context).remote.address ?? '';
  const forwarded = context.req.header('x-forwarded-for')?.split(',').at(-1)?.trim();
  // Only a proxy on this machine is believed about whom it speaks for.
  const viaProxy = forwarded && /^(::ffff:)?127\.|^::1$/.test(peer);
  addresses.set(context.req.raw, networkOf(viaProxy ? forwarded : peer));
  return next();
};

/** One line has a whole network of IPv6 addresses: the first half is what tells it from others. */
export function networkOf(address: string): string {
  const plain = address.replace(/^::ffff:(?=\d+\.)/i, '');
  if (isIP(plain) !== 6) return plain;
  const [head = '', tail] = plain.toLowerCase().split('::');
  const given = head ? head.split(':') : [];
  const last = tail ? tail.split(':') : [];
  const zeros = tail === undefined ? [] : Array(8 - given.length - last.length).fill('0');
  return [...given, ...zeros, ...last].slice(0, 4).join(':');
}

export function callerAddress(request: Request): string {
  return addresses.get(request) ?? '';
}
