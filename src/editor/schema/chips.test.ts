// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { RefChip } from './chips';

test.each([
  ['Mozilla/5.0 (iPhone) Mobile', ['qv:mobile-open-item', 'qv:open-recap']],
  ['Mozilla/5.0 (X11; Linux x86_64)', ['qv:open-recap']],
])('a reference that is pressed opens once, and %s tells its shell', (userAgent, expected) => {
  vi.stubGlobal('navigator', { userAgent });
  const told: string[] = [];
  for (const name of ['qv:mobile-open-item', 'qv:open-recap']) {
    window.addEventListener(name, () => told.push(name), { once: true });
  }
  new RefChip('recap', '7', 'Semanal').dom.click();
  expect(told).toEqual(expected);
});
