import { expect, it } from 'vitest';
import { eventColorOf } from './colours';

it.each([
  [{ color: '#111111', collection_id: 'a' }, 'red'],
  [{ color: '#111111', collection_id: 'b' }, '#111111'],
  [{ color: 'green', collection_id: 'b' }, '#22c55e'],
  [{ color: 'tomato', collection_id: 'b' }, '#1C82FF'],
  [{ color: '#111111' }, 'black'],
])('paints the event %j %s', (event, colour) => {
  expect(eventColorOf(event, { a: 'red' }, 'black')).toBe(colour);
});
