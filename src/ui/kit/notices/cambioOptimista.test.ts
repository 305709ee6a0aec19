import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ServerFunctionError } from '../../../backend/caller';
import { eventBus } from '../../../backend/events';
import { cambioOptimista } from './cambioOptimista';

const shown: string[] = [];
let stop: () => void;
beforeEach(() => {
  shown.length = 0;
  stop = eventBus.on('error:show', ({ mensaje }) => shown.push(mensaje));
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  stop();
  vi.restoreAllMocks();
});

const fails = () => Promise.reject(new Error('No'));

test('a change that could not be saved is taken back, and says so, even where taking back fails', async () => {
  const seen: string[] = [];
  const outcome = await cambioOptimista({
    aplicar: () => seen.push('nuevo'),
    guardar: fails,
    deshacer: () => {
      seen.push('viejo');
      throw new Error('Roto');
    },
    error: (reason) => `No se pudo mover: ${(reason as Error).message}.`,
  });
  expect(outcome.ok).toBe(false);
  expect(seen).toEqual(['nuevo', 'viejo']);
  expect(shown).toEqual(['No se pudo mover: No. Volvió a su lugar.']);
});

test('a refusal is told in the words of the server', async () => {
  const gone = () => Promise.reject(new ServerFunctionError('Ya no está.', 404, {}));
  await cambioOptimista({ guardar: gone, error: 'No se pudo mover.' });
  const busy = { success: false };
  const away = () => Promise.reject(new ServerFunctionError('Google no responde.', 503, busy));
  await cambioOptimista({ guardar: away, error: 'No se pudo mover.' });
  await cambioOptimista({ guardar: fails, error: 'No se pudo mover.' });
  expect(shown).toEqual([
    'No se pudo mover. Ya no está.',
    'No se pudo mover. Google no responde.',
    'No se pudo mover. Volvió a su lugar.',
  ]);
});

test('what was saved counts as saved, whatever the answer', async () => {
  const deshacer = vi.fn();
  const outcome = await cambioOptimista({ guardar: async () => ({ success: false }), deshacer });
  expect(outcome).toEqual({ ok: true, resultado: { success: false } });
  expect(deshacer).not.toHaveBeenCalled();
  expect(shown).toEqual([]);
});
