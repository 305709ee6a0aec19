import { expect, test } from 'vitest';
import { withoutTitle } from './withoutTitle';

const name = 'Contrato con Acme @ 03/01/2027, 10:00';
const heading = { type: 'heading', content: [{ type: 'text', text: 'Contrato con Acme' }] };
const line = { type: 'paragraph', content: [{ type: 'text', text: 'Firmaron' }] };

test.each([
  [
    'Markdown',
    'Hecho sin modelo.\n\n# **Contrato con Acme**\n\n- Firmaron',
    'Hecho sin modelo.\n\n- Firmaron',
  ],
  ['HTML', '<h1>Contrato con Acme</h1>\n<p>Firmaron</p>', '<p>Firmaron</p>'],
  ['blocks', JSON.stringify([heading, line]), JSON.stringify([line])],
  ['another heading', '# Decisiones\n- Firmaron', '# Decisiones\n- Firmaron'],
  ['a word of its name', '## Contrato\n- Firmaron', '## Contrato\n- Firmaron'],
])('the page of a recap in %s says its name once', (_form, content, shown) => {
  expect(withoutTitle({ kind: 'meeting', name, content })).toBe(shown);
  expect(withoutTitle({ kind: 'document', name, content })).toBe(content);
});
