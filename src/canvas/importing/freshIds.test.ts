/*
 * Checks that elements whose ids are already on the board are renamed together with what refers to
 * them, and that an import without clashes comes back as it was.
 */
import { expect, it } from 'vitest';
import type { ExcalidrawElement } from '../scene/types';
import { withFreshIds } from './freshIds';

it('gives what is dropped a second time ids of its own, and leads its ties along', () => {
  const scene = [
    { id: 'a', groupIds: ['g'], frameId: null, boundElements: [{ id: 't', type: 'text' }] },
    { id: 't', groupIds: ['g'], frameId: null, boundElements: null, containerId: 'a' },
    {
      id: 'l',
      groupIds: [],
      frameId: null,
      boundElements: null,
      startBinding: { elementId: 'a', focus: 0 },
      endBinding: null,
    },
  ] as unknown as ExcalidrawElement[];
  let next = 0;
  // The three elements take n0 to n2 before anything else asks for an id, so the group they share
  // gets n3, once for both members.
  const again = withFreshIds(scene, scene, () => `n${next++}`);
  expect(again).toMatchObject([
    { id: 'n0', groupIds: ['n3'], boundElements: [{ id: 'n1' }] },
    { id: 'n1', groupIds: ['n3'], containerId: 'n0' },
    { id: 'n2', startBinding: { elementId: 'n0', focus: 0 }, endBinding: null },
  ]);
  expect(withFreshIds(scene, [], () => 'x')).toEqual(scene);
});
