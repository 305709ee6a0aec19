// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { contentAsMarkdown } from '../../editor/stored/contentAsMarkdown';
import { markdownToBlocksJSON } from './markdownToBlocks';

test.each([
  [
    '\ufeff---\r\ntitle: "Viaje"\r\ntags: [a]\r\n---\r\n# Uno',
    '```yaml\ntitle: "Viaje"\ntags: [a]\n```\n\n# Uno',
  ],
  ['---\n\nNota: dos\n\n---', '---\n\nNota: dos\n\n---'],
  ['Sea $a^2$ por $5 o $10.', 'Sea $a^2$ por $5 o $10.'],
])('%j comes back as it went out', async (brought, written) => {
  expect(contentAsMarkdown(await markdownToBlocksJSON(brought))).toBe(written);
});

test('a formula within a line is one', async () => {
  expect(await markdownToBlocksJSON('Sea $a^2$.')).toContain(
    '"type":"inlinemath","props":{"code":"a^2"}',
  );
});
