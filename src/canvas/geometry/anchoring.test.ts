/*
 * Runs anchorConnectorEnds on one arrow, 'a', with up to two boxes of 100 by 100, and looks at the
 * change it answers for that arrow. An undefined binding means that nothing is to be written for
 * that end.
 */
import { expect, it } from 'vitest';
import type { ExcalidrawElement } from '../scene/types';
import { anchorConnectorEnds } from './anchoring';

const box = (id: string, x: number, y = 0) => ({
  id,
  type: 'rectangle',
  x,
  y,
  width: 100,
  height: 100,
});

const arrow = (fields: object) => ({
  id: 'a',
  type: 'arrow',
  elbowed: true,
  x: 0,
  y: 0,
  points: [
    [0, 0],
    [300, 0],
  ],
  startBinding: null,
  endBinding: null,
  ...fields,
});

const end = (fixedPoint: number[]) => ({ elementId: 'to', focus: 0, gap: 5, fixedPoint });

const anchor = (connector: object, ...others: object[]) =>
  anchorConnectorEnds([connector, ...others] as unknown as ExcalidrawElement[]).get('a');

// [0.6, 0.45] is within 0.28 of the centre both ways, and the arrow starts left of the box, hence
// [0, 0.5]. [0.25, 0.05] is 0.25 from the middle of the upper side, more than the 0.2 that snaps.
// 0.5001 differs from 0.5 by less than 0.001.
it.each([
  ['near the middle it takes the side that faces the other end', [0.6, 0.45], [0, 0.5], true],
  ['near the middle of a side it snaps to that', [0.5, 0.1], [0.5, 0], false],
  ['elsewhere it stays', [0.25, 0.05], undefined, false],
  ['as the component stores it, it stays, too', [0.5001, 0], undefined, false],
])('an end dropped: %s', (_, dropped, expected, isCentred) => {
  const change = anchor(arrow({ endBinding: end(dropped) }), box('to', 300));
  expect((change?.endBinding as { fixedPoint?: unknown } | undefined)?.fixedPoint).toEqual(
    expected,
  );
  expect(change?.customData?.qvCentro).toEqual(isCentred ? { end: true } : undefined);
});

// The pointer outweighs the stored place: 350, 50 is the centre of the box at 300, though the
// binding says [0, 0.1]. In the second case the binding is made from the arrow's end at 345, 0,
// which is [0.45, 0] and snaps to [0.5, 0].
it.each([
  ['near the middle', { x: 350, y: 50 }, end([0, 0.1]), [0, 0.5], true],
  ['at the upper edge, and left unbound', { x: 345, y: 4 }, null, [0.5, 0], false],
  ['outside', { x: 250, y: 50 }, null, undefined, false],
])('where the pointer let go of an end decides: %s', (_, at, endBinding, expected, isCentred) => {
  const points = [
    [0, 0],
    [345, 0],
  ];
  const drawn = [arrow({ endBinding, points }), box('to', 300)] as unknown as ExcalidrawElement[];
  const change = anchorConnectorEnds(drawn, { id: 'a', end: at }).get('a');
  const bound = change?.endBinding as { elementId: string; fixedPoint: unknown } | undefined;
  expect(bound?.fixedPoint).toEqual(expected);
  expect(change?.customData?.qvCentro).toEqual(isCentred ? { end: true } : undefined);
});

it('goes round when the other shape moves to the other side', () => {
  const bound = arrow({
    startBinding: { ...end([0.5, 0]), elementId: 'from' },
    endBinding: end([0, 0.5]),
    customData: { qvCentro: { end: true } },
  });
  const moved = anchor(bound, box('to', 300), box('from', 800));
  // The centre of 'from' is at 850 and that of 'to' at 350, so the right side faces it now.
  expect(moved?.endBinding).toMatchObject({ fixedPoint: [1, 0.5] });
});

it('forgets an end that was taken off, and aims a straight one at the centre', () => {
  const loose = arrow({ customData: { qvCentro: { end: true }, other: 1 } });
  // With both bindings null the mark goes, while the unrelated entry stays.
  expect(anchor(loose)).toEqual({ customData: { other: 1 } });
  const straight = (focus: number) =>
    anchor(
      arrow({ elbowed: false, endBinding: { elementId: 'to', focus, gap: 1 } }),
      box('to', 300),
    )?.endBinding;
  expect([straight(0.15), straight(0.3)]).toEqual([
    { elementId: 'to', focus: 0, gap: 1 },
    undefined,
  ]);
});
