import { saveLeftTexts, type TextOwners } from '../../backend/typedText';
import { whenReachable } from '../../ui/whenReachable';
import { useTrabajoEnCalma } from './useTrabajoEnCalma';

const AGAIN_MS = 15_000;

const OWNERS: TextOwners = {
  recap: () => whenReachable(() => import('../../recaps/view/leftTexts')),
  document: () => whenReachable(() => import('../../docs/document/leftTexts')),
  lienzo: () => whenReachable(() => import('../../canvas/leftTexts')),
  canvas: () => whenReachable(() => import('../../canvas/leftTexts')),
  clip: () => whenReachable(() => import('../../clips/leftTexts')),
  atlas: () => whenReachable(() => import('../../atlas/entity/leftTexts')),
  dia: () => whenReachable(() => import('../../daily/store/leftTexts')),
};

/** Hands over what an earlier page could not save any more, whichever section it belongs to. */
export function useTextosPendientes() {
  useTrabajoEnCalma(handThemOver, AGAIN_MS);
}

async function handThemOver(): Promise<number | null> {
  const { sendLeftChanges } = await whenReachable(
    () => import('../../editor/together/leftChanges'),
  );
  await sendLeftChanges();
  return (await saveLeftTexts(OWNERS)) ? AGAIN_MS : null;
}
