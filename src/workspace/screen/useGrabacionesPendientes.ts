import { whenReachable } from '../../ui/whenReachable';
import { useTrabajoEnCalma } from './useTrabajoEnCalma';

const AGAIN_MS = 15 * 60_000;
const AFTER_FAILURE_MS = 15_000;

/** Goes on with recordings whose page went away, or gave up, before their last words had come. */
export function useGrabacionesPendientes() {
  useTrabajoEnCalma(finishThem, AFTER_FAILURE_MS);
}

async function finishThem(): Promise<number> {
  const { finishLeftRecordings } = await whenReachable(() => import('../../capture/kept'));
  await finishLeftRecordings();
  return AGAIN_MS;
}
