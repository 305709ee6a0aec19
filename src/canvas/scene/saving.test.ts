// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { addChanges, openUnsavedChanges } from './saving';
import type { BoardScene, ExcalidrawElement } from './types';

type Sent = { content: BoardScene };
const { updateCanvas } = vi.hoisted(() => ({
  updateCanvas: vi.fn(async (_workspace: string, _id: number, _fields: Sent) => {}),
}));
vi.mock('../../backend/calls/canvases', () => ({ updateCanvas }));

const element = (id: string, fileId?: string) =>
  ({ id, type: 'image', fileId, version: 1 }) as unknown as ExcalidrawElement;

test('many large pictures arrive one after the other, each once, behind what shows them', async () => {
  const unsaved = openUnsavedChanges('norte', 1, () => 'token');
  const names = ['a', 'b', 'c', 'd', 'e'];
  const dataURL = 'x'.repeat(1_500_000);
  addChanges(unsaved, {
    elements: names.map((name) => element(name, name)),
    appState: {},
    files: Object.fromEntries(names.map((name) => [name, { dataURL }])),
  });
  updateCanvas.mockImplementationOnce(async () => {
    addChanges(unsaved, { elements: [element('line')], appState: {}, files: null });
  });
  updateCanvas.mockImplementationOnce(() => Promise.reject(new TypeError('Failed to fetch')));
  await unsaved.flush();
  const saved = updateCanvas.mock.calls.map(([, , { content }]) => [
    content.elements.map(({ id }) => id).join(''),
    Object.keys(content.files ?? {}).join(''),
  ]);
  expect(saved).toEqual([
    ['abcde', 'ab'],
    ['', 'cd'],
    ['abcdeline', 'cd'],
    ['', 'e'],
  ]);
});
