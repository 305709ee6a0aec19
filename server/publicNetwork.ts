import { type LookupAddress, lookup } from 'node:dns';
import { BlockList, isIP, type LookupFunction } from 'node:net';

const privateAddresses = new BlockList();
for (const range of `
  0.0.0.0/8 10.0.0.0/8 100.64.0.0/10 127.0.0.0/8 169.254.0.0/16 172.16.0.0/12 192.0.0.0/24 192.168.0.0/16
  198.18.0.0/15 224.0.0.0/3 ::/127 64:ff9b::/96 2002::/16 fc00::/7 fe80::/10 ff00::/8`
  .trim()
  .split(/\s+/)) {
  const [address = '', bits] = range.split('/');
  privateAddresses.addSubnet(address, Number(bits), address.includes(':') ? 'ipv6' : 'ipv4');
}

/** Addresses that lead into some network's inside; also where they are written as those of the newer kind. */
export const isPrivate = (address: string): boolean =>
  privateAddresses.check(address, isIP(address) === 6 ? 'ipv6' : 'ipv4');

/** An address in figures is never looked up: `publicLookup` doesn't get to see it. */
export function isPrivateHost({ hostname }: URL): boolean {
  const host = hostname.replace(/^\[|\]$/g, '');
  return isIP(host) !== 0 && isPrivate(host);
}

/** Looks a name up for the very connection that is made: it can't turn out to be another address afterwards. */
export const publicLookup: LookupFunction = (host, options, done) => {
  lookup(host, { ...options, all: true }, (error, found) => {
    const addresses = (found ?? []) as LookupAddress[];
    const [first] = addresses;
    const refused = addresses.some(({ address }) => isPrivate(address));
    if (error || refused || !first) return done(error ?? new Error('A private address'), '', 4);
    if (options.all) return done(null, addresses);
    done(null, first.address, first.family);
  });
};
