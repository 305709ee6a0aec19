import { useCallback, useEffect, useRef, useState } from 'react';

/**
 * A card that opens where the pointer rests for a moment, and closes a moment after it has gone. On the way
 * to the card itself `keep` holds it open.
 */
export function useHoverCard<Card>({ abre, cierra }: { abre: number; cierra: number }) {
  const [card, setCard] = useState<Card | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const keep = useCallback(() => clearTimeout(timer.current), []);
  useEffect(() => keep, [keep]);

  const later = useCallback(
    (delay: number, change: (card: Card | null) => Card | null) => {
      keep();
      timer.current = setTimeout(() => setCard(change), delay);
    },
    [keep],
  );

  return {
    card,
    keep,
    /** `next` says which card, given the one that is open. */
    openSoon: useCallback((next: (open: Card | null) => Card) => later(abre, next), [later, abre]),
    /** `stays` says whether the open card outlives the pointer. */
    closeSoon: useCallback(
      (stays?: (open: Card) => boolean) =>
        later(cierra, (open) => (open && stays?.(open) ? open : null)),
      [later, cierra],
    ),
    set: useCallback(
      (next: Card | null) => {
        keep();
        setCard(next);
      },
      [keep],
    ),
  };
}
