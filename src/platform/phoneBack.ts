import { isPhone } from './detect';

let closeWhatIsInFront: (() => boolean) | null = null;
let step = 0;
let returnsTo: number | null = null;

/** The router numbers the steps of the history. */
const stepNow = (): number => Number(window.history.state?.idx ?? 0);

/**
 * A phone has one button to leave whatever is in front: Back first closes that, and the page stays where it is.
 * The browser has already gone by then, so that step is taken back, and nobody hears of either. Must be called
 * before the router begins to listen, which would show the other step at once.
 */
export function listenToPhoneBack(): void {
  window.addEventListener('popstate', (event) => {
    const [before, wanted] = [step, returnsTo];
    step = stepNow();
    returnsTo = null;
    if (wanted !== step) {
      if (!isPhone() || step !== before - 1 || !closeWhatIsInFront?.()) return;
      returnsTo = before;
      window.history.forward();
    }
    event.stopImmediatePropagation();
  });
}

/** `close` answers whether there was anything in front. */
export function closeOnPhoneBack(close: () => boolean): () => void {
  closeWhatIsInFront = close;
  return () => {
    closeWhatIsInFront = null;
  };
}

/** Must be called whenever the page has made a step by itself. */
export function noteStep(): void {
  step = stepNow();
}
