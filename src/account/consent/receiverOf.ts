const THIS_MACHINE = ['127.0.0.1', 'localhost', '[::1]'];

/** Who gets the access: a site of the web, a program on the person's machine, or an app that is opened by a name. */
export function receiverOf(address: string): { kind: 'site' | 'machine' | 'app'; name: string } {
  const { protocol, host, hostname } = new URL(address);
  if (protocol !== 'https:' && protocol !== 'http:') {
    return { kind: 'app', name: protocol.slice(0, -1) };
  }
  return { kind: THIS_MACHINE.includes(hostname) ? 'machine' : 'site', name: host };
}
