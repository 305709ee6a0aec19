import { IDBFactory } from 'fake-indexeddb';
import { afterEach, expect, it, vi } from 'vitest';
import { limpiarDatosLocales } from './limpiarDatosLocales';

afterEach(() => vi.unstubAllGlobals());

const make = (name: string) =>
  new Promise((resolve) => {
    const request = indexedDB.open(name, 1);
    request.onsuccess = () => resolve(request.result.close());
  });

function browserWith(...cacheNames: string[]) {
  vi.stubGlobal('indexedDB', new IDBFactory());
  const names = new Set(cacheNames);
  vi.stubGlobal('caches', {
    keys: async () => [...names],
    delete: async (name: string) => names.delete(name),
  });
}

it('deletes databases and caches, and spares what the server does not have yet', async () => {
  browserWith('models', 'voices');
  await make('qv-screenshot-cache');
  const onlyHere = ['qv-recorded-sound', 'qv-typed-texts', 'qv-unsaved-texts'];
  for (const name of onlyHere) await make(name);
  expect(await limpiarDatosLocales()).toEqual({ dbsCleared: 1, modelCachesCleared: 2 });
  expect((await indexedDB.databases()).map(({ name }) => name).sort()).toEqual(onlyHere);
});

it('deletes the caches where databases can’t be listed', async () => {
  browserWith('models');
  vi.stubGlobal('indexedDB', {});
  expect(await limpiarDatosLocales()).toEqual({ dbsCleared: 0, modelCachesCleared: 1 });
});
