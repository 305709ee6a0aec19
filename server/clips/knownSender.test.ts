import PostalMime from 'postal-mime';
import { expect, test } from 'vitest';
import { vouchedSender } from './knownSender';

const ANA = 'From: Ana Paz <Ana@example.org>';
const found = (results: string) => `Authentication-Results: mx.example.com; ${results}`;
const PASSED = 'dmarc=pass (p=NONE sp=NONE) header.from=example.org';

test.each([
  ['what the mailbox’s server found', [found(`spf=pass; ${PASSED}`), ANA], 'ana@example.org'],
  ['its line over one that the sender wrote', [found('dmarc=fail'), found(PASSED), ANA], null],
  ['another server', [found(PASSED).replace('mx.', 'mx2.'), ANA], null],
  ['another domain', [found(PASSED), 'From: ana@other.org'], null],
  ['a domain below', [found(PASSED), 'From: ana@x.example.org'], null],
  ['two senders', [found(PASSED), `${ANA}, eva@other.org`], null],
  ['a second line of them', [found(PASSED), ANA, 'From: eva@other.org'], null],
  [
    'words of the sender in quotes',
    [found(`spf=pass smtp.mailfrom="a; ${PASSED}"@evil.org`), ANA],
    null,
  ],
  [
    'words of the sender in a comment',
    [found(`spf=fail (says "x) ; ${PASSED}"); dmarc=fail`), ANA],
    null,
  ],
  ['two findings', [found(`dmarc=fail; ${PASSED}`), ANA], null],
  ['none at all', [ANA], null],
])('a sender is sure by %s: %j', async (_, headers, sender) => {
  const mail = await PostalMime.parse(`${headers.join('\r\n')}\r\n\r\nHola`);
  expect(vouchedSender(mail, 'mx.example.com')).toBe(sender);
});
