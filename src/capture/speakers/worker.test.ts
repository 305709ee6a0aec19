// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { cerrarWorkerDeDiarizacion, obtenerWorkerDeDiarizacion } from './worker';

test('a page has one worker, and in the desktop host it finds its models there', () => {
  const started: string[] = [];
  const terminate = vi.fn();
  vi.stubGlobal(
    'Worker',
    class {
      terminate = terminate;
      constructor(address: string) {
        started.push(address);
      }
    },
  );
  const worker = obtenerWorkerDeDiarizacion();
  expect(obtenerWorkerDeDiarizacion()).toBe(worker);
  cerrarWorkerDeDiarizacion();
  expect(terminate).toHaveBeenCalledOnce();

  window.quorvanelleDesktop = { isDesktop: true };
  obtenerWorkerDeDiarizacion();
  expect(started).toEqual([
    '/workers/diarizationWorker.js',
    '/workers/diarizationWorker.js?modelsBase=qv-models%3A%2F%2Fmodels%2F',
  ]);
});
