import { isPhone } from './detect';

let closeWhatIsInFront: (() => boolean) | null = null;
let step = 0;
let returnsTo: number | null = null;
let hasStepBefore = false;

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
      const isBack = isPhone() && step === before - 1;
      if (!isBack || !closeWhatIsInFront?.()) {
        if (step < 0) beFirstAgain(isBack);
        return;
      }
      returnsTo = before;
      window.history.forward();
    }
    event.stopImmediatePropagation();
  });
}

/** `close` answers whether there was anything in front. */
export function closeOnPhoneBack(close: () => boolean): () => void {
  const before = closeWhatIsInFront;
  closeWhatIsInFront = close;
  return () => {
    closeWhatIsInFront = before;
  };
}

/**
 * Must be called when something opens in front. From the first step Back would leave the page, and nobody would
 * hear of it: so that step gets another one before it, which shows the same.
 */
export function expectPhoneBack(): void {
  // A question that Back has led to opens before the page is on its step again.
  if (!isPhone() || returnsTo !== null) return;
  step = stepNow();
  if (step > 0 || hasStepBefore) return;
  hasStepBefore = true;
  const { state } = window.history;
  window.history.replaceState({ ...state, idx: -1 }, '');
  window.history.pushState({ ...state, idx: 0 }, '');
  step = 0;
}

/** Back has led to the step before the first one, with nothing in front: it was meant to lead out of the page. */
function beFirstAgain(isBack: boolean) {
  hasStepBefore = false;
  window.history.replaceState({ ...window.history.state, idx: 0 }, '');
  step = 0;
  if (isBack) window.history.back();
}

/** Must be called whenever the page has made a step by itself. */
export function noteStep(): void {
  step = stepNow();
}
