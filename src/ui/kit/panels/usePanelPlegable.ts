import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { expectPhoneBack } from '../../../platform/phoneBack';
import { useIsShown } from '../../shown';
import { useToggleGuardado } from './useToggleGuardado';

/** Under this a panel leaves no room for what it leads to. */
const NARROW = 640;

/** Whether an element is too narrow for a panel beside something else. */
export function useEsAngosto(frame: RefObject<HTMLElement | null>): boolean {
  // What a section tells at first, such as what it has open there, is already true on a phone.
  const [esAngosto, setAngosto] = useState(() => window.innerWidth < NARROW);
  useLayoutEffect(() => {
    const element = frame.current;
    if (!element) return;
    const measure = () => {
      const { clientWidth: width } = element;
      // A section that is hidden has no width at all.
      if (width > 0) setAngosto(width < NARROW);
    };
    measure();
    // Before the new width is painted, or the panel would be seen folding.
    const observer = new ResizeObserver(() => flushSync(measure));
    observer.observe(element);
    return () => observer.disconnect();
  }, [frame]);
  return esAngosto;
}

/** What takes the place of a section, such as its panel, and closes again. */
const inFront = new Set<() => void>();

/** Closes what covers the section that is shown, and answers whether anything did. */
export function foldPanelInFront(): boolean {
  const fold = [...inFront].at(-1);
  fold?.();
  return fold !== undefined;
}

/** A phone's Back closes it, while it is open and its section is shown. */
export function useClosedByBack(isOpen: boolean, onClose: () => void): void {
  const isShown = useIsShown();
  const close = useEffectEvent(onClose);
  const covers = isOpen && isShown;
  useEffect(() => {
    if (!covers) return;
    const fold = () => close();
    inFront.add(fold);
    expectPhoneBack();
    return () => void inFront.delete(fold);
  }, [covers]);
}

/**
 * Whether the panel of a section is folded: as it was left. Where `frame`, which holds both, is narrow,
 * the panel is folded until it is asked for, and then covers all of it.
 */
export function usePanelPlegable(storageKey: string, frame: RefObject<HTMLElement | null>) {
  const esAngosto = useEsAngosto(frame);
  const [value, alternar] = useToggleGuardado(storageKey, false, esAngosto);
  useClosedByBack(esAngosto && value, alternar);
  return { cerrada: esAngosto ? !value : value, alternar, esAngosto };
}
