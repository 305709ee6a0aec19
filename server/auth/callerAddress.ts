import { type BlockList, isIP, isIPv6 } from 'node:net';
import { getConnInfo } from '@hono/node-server/conninfo';
import type { MiddlewareHandler } from 'hono';
import type { Settings } from '../settings';

const addresses = new WeakMap<Request, string>();

/** Notes where each request comes from; what answers it sees the request alone. */
export const noteCallerAddress =
  ({ trustedProxies }: Pick<Settings, 'trustedProxies'>): MiddlewareHandler =>
  (context, next) => {
    const peer = getConnInfo(context).remote.address ?? '';
    const caller = behindProxies(trustedProxies, context.req.header('x-forwarded-for'), peer);
    addresses.set(context.req.raw, networkOf(caller));
    return next();
  };

/** Each proxy adds whom it heard: what stands behind a trusted one is true, and nothing before that. */
export function behindProxies(trusted: BlockList, forwarded = '', peer = ''): string {
  const way = [...forwarded.split(','), peer].map((each) => withoutMapping(each.trim()));
  const heard = way.filter(Boolean);
  const isProxy = (address: string) => trusted.check(address, isIPv6(address) ? 'ipv6' : 'ipv4');
  return heard.findLast((address) => !isProxy(address)) ?? heard[0] ?? '';
}

const withoutMapping = (address: string) => address.replace(/^::ffff:(?=\d+\.)/i, '');

/** One line has a whole network of IPv6 addresses: the first half is what tells it from others. */
export function networkOf(address: string): string {
  const plain = withoutMapping(address);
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
