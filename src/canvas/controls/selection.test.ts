/*
 * Checks what summaryOf answers for nothing, for cards alone and for shapes mixed with texts. The
 * elements are bare objects cast to the element type, so a field left out reads as undefined.
 */
import { expect, it } from 'vitest';
import type { ExcalidrawElement } from '../scene/types';
import { summaryOf } from './selection';

const element = (id: string, fields: object = {}) => ({
  id,
  type: 'rectangle',
  groupIds: [],
  strokeColor: '#111111',
  strokeWidth: 2,
  opacity: 100,
  ...fields,
});
/**
 * Its own id isn't among the selected ones; it counts through its container 'a'.
 */
const label = element('t', { type: 'text', containerId: 'a', fontSize: 16 });
const card = element('c', { type: 'embeddable', customData: { qvRef: { id: 1 } } });

const summary = (elements: object[], ...ids: string[]) =>
  summaryOf(elements as ExcalidrawElement[], Object.fromEntries(ids.map((id) => [id, true])));

it('shows nothing for cards alone, nor for nothing', () => {
  expect([
    summary([card], 'c'),
    summary([card]),
    summary([element('a', { isDeleted: true })], 'a'),
  ]).toEqual([null, null, null]);
  expect(summary([card, element('a')], 'a', 'c')).toMatchObject({ hasShape: true });
});

it('tells what all have, with the words in a shape', () => {
  const other = element('b', { opacity: 40, type: 'arrow', elbowed: true, strokeColor: '#222222' });
  const text = element('f', { type: 'text', containerId: null, fontSize: 20 });
  // Opacities 100 and 40 differ and fall back to 100; font sizes 16 and 20 have no fallback, so
  // that is null.
  expect(summary([element('a'), label, other, text], 'a', 'b', 'f')).toMatchObject({
    hasFill: true,
    hasArrow: true,
    hasTxt: true,
    enGrupo: false,
    elbowed: true,
    strokeColor: '#111111',
    strokeWidth: 2,
    opacity: 100,
    fontSize: null,
  });
});
