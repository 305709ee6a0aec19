import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { setEntityWords } from './entityWords';
import { faltasIn, memoryOf } from './findings';

test('a wrong word that becomes a name is no mistake any more', () => {
  const text = 'Xiomarix cantó la cancion';
  const memory = memoryOf(1);
  const palabras = ['Xiomarix', 'cancion'].map((palabra) => ({ palabra, bien: null }));
  memory.fallas.set('a', { texto: text, palabras });
  const wrong = () => faltasIn([{ id: 'a', text, start: 0 }], memory).map(({ mal }) => mal);
  expect(wrong()).toEqual(['Xiomarix', 'cancion']);
  setEntityWords([{ canonical_name: 'Xiomarix Sur' } as KnowledgeEntity]);
  expect(wrong()).toEqual(['cancion']);
});
