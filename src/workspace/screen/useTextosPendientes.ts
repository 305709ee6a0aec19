import { useEffect } from 'react';
import { saveLeftTexts, type TextOwners } from '../../backend/typedText';

/** By then the screen has loaded what it needs itself. */
const CALM_MS = 4_000;
const AGAIN_MS = 15_000;

const OWNERS: TextOwners = {
  recap: () => import('../../recaps/view/leftTexts'),
  document: () => import('../../docs/document/leftTexts'),
  dia: () => import('../../daily/store/leftTexts'),
};

/** Hands over what an earlier page could not save any more, whichever section it belongs to. */
export function useTextosPendientes() {
  useEffect(() => {
    let timer = setTimeout(handOver, CALM_MS);
    async function handOver() {
      const { sendLeftChanges } = await import('../../editor/together/leftChanges');
      await sendLeftChanges();
      if (await saveLeftTexts(OWNERS)) timer = setTimeout(handOver, AGAIN_MS);
    }
    return () => clearTimeout(timer);
  }, []);
}
