import { expect, test } from 'vitest';
import { entityColors, entityGhostColors, type Intensidad } from './colours';
import { entityPillStyle, type OpcionesDePildora } from './pillStyle';

const light = (kind: string, intensity?: Intensidad) =>
  Object.values(entityColors(kind, false, intensity));

test('the fill and border shine through, the text only where nothing is confirmed', () => {
  expect(light('person')).toEqual(['rgba(0,115,255,0.16)', '#0061D7', 'rgba(0,115,255,0.45)']);
  const ghost = ['rgba(0,115,255,0.08)', 'rgba(0,97,215,0.55)', 'rgba(0,115,255,0.28)'];
  expect(light('person', 'fantasma')).toEqual(ghost);
  expect(Object.values(entityGhostColors.light.source)).toEqual(ghost);
});

test.each([
  ['client', 'organization'],
  ['cliente', 'entity'],
  ['persona', 'entity'],
  ['toString', 'entity'],
])('"%s" is drawn like "%s"', (word, kind) => expect(light(word)).toEqual(light(kind)));

test.each<[string, OpcionesDePildora, string, string]>([
  ['project', { intensidad: 'marca' }, 'rgba(0,255,170,0.34)', '1px solid transparent'],
  [
    'project',
    { intensidad: 'marca', confirmado: false },
    'rgba(0,255,170,0.11)',
    '1px dashed rgba(0,255,170,0.34)',
  ],
  [
    'frente',
    { intensidad: 'marca', confirmado: false },
    'rgba(214,51,127,0.16)',
    '1px solid rgba(214,51,127,0.55)',
  ],
])('a dark pill of a %s with %j', (kind, options, background, border) =>
  expect(entityPillStyle(kind, true, options)).toMatchObject({ background, border }),
);
