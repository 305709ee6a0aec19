import { expect, it } from 'vitest';
import { esRutaPropia } from './sameSite';

it.each(['/', '/workspace?tab=docs#x', '/oauth/consent?a=b&c=//d', '/a b/é'])(
  'lets %j through',
  (path) => expect(esRutaPropia(path)).toBe(true),
);

it.each([
  '//other.site',
  '/\\other.site',
  '/\t/other.site',
  '/\n\\other.site',
  '\t//other.site',
  'https://other.site/',
  'javascript:alert(1)',
  'workspace',
  '',
  null,
  7,
])('refuses %j', (path) => expect(esRutaPropia(path)).toBe(false));
