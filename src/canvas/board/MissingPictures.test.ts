import { expect, it, vi } from 'vitest';
import type { BinaryFileData } from '../scene/types';
import { MissingPictures } from './MissingPictures';

it('brings what is in sight first, few at a time, and asks again for what a colleague hasn’t saved yet', async () => {
  vi.useFakeTimers();
  const files: Record<string, BinaryFileData> = {};
  const stored = new Set(Array.from({ length: 20 }, (_, at) => `f${at}`));
  const drawing = {
    getSceneElements: () =>
      [...Array(20).keys(), 99].map((at) => ({
        ...{ type: 'image', fileId: `f${at}`, x: at * 100, y: 0, width: 90, height: 90 },
      })),
    getFiles: () => files,
    getAppState: () => ({
      scrollX: -1000,
      scrollY: 0,
      zoom: { value: 1 },
      width: 300,
      height: 300,
    }),
    addFiles: (added: BinaryFileData[]) => {
      for (const file of added) files[file.id] = file;
    },
  };
  const read = vi.fn(async (ids: string[]) =>
    ids.filter((id) => stored.has(id)).map((id) => ({ id }) as BinaryFileData),
  );
  const pictures = new MissingPictures(drawing as never, read);
  await pictures.bring();
  const [first = [], ...others] = read.mock.calls.map(([ids]) => ids);
  expect(first.slice(0, 3)).toEqual(['f10', 'f11', 'f12']);
  expect(others.flat().at(-1)).toBe('f99');
  expect(first.length + others.flat().length).toBe(21);
  expect(pictures.areThere()).toBe(false);

  // What others draw meanwhile asks for nothing more.
  await pictures.bring();
  expect(read).toHaveBeenCalledTimes(1 + others.length);
  await vi.advanceTimersByTimeAsync(600);
  expect(read).toHaveBeenLastCalledWith(['f99']);
  stored.add('f99');
  await pictures.bringAgain(['f99']);
  expect(pictures.areThere()).toBe(true);
  const { length } = read.mock.calls;
  await vi.advanceTimersByTimeAsync(60_000);
  expect(read).toHaveBeenCalledTimes(length);
  vi.useRealTimers();
});

it('asks no more for a picture that has gone from the board meanwhile', async () => {
  vi.useFakeTimers();
  let elements = [{ type: 'image', fileId: 'f', x: 0, y: 0, width: 9, height: 9 }];
  const drawing = {
    getSceneElements: () => elements,
    getFiles: () => ({}),
    getAppState: () => ({ scrollX: 0, scrollY: 0, zoom: { value: 1 }, width: 9, height: 9 }),
    addFiles: () => {},
  };
  await new MissingPictures(drawing as never, async () => []).bring();
  elements = [];
  await vi.advanceTimersByTimeAsync(600);
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
});
