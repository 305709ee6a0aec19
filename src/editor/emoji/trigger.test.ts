import { expect, test } from 'vitest';
import { foldEmojiText, matchEmojiTrigger } from './trigger';

const opens = (query: string) => ({ query, largo: query.length + 1 });

test.each([
  [':c', opens('c')],
  ['hola :cora', opens('cora')],
  ['(:+1', opens('+1')],
  ['¿:árbol', opens('árbol')],
  ['—:𝒜b', opens('𝒜b')],
  [`:${'a'.repeat(24)}`, opens('a'.repeat(24))],
  [`:${'a'.repeat(25)}`, null],
  ['10:30', null],
  ['a:b', null],
  ['\ufffc:cora', null],
  [':)', null],
  [':', null],
  [':cora ', null],
])('%s', (text, found) => expect(matchEmojiTrigger(text)).toEqual(found));

test('accents and capitals don’t count', () => expect(foldEmojiText('Corazón')).toBe('corazon'));
