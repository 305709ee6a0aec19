/*
 * Moves a focused text field clear of the on-screen keyboard. Focus and changes of the visual
 * viewport schedule one delayed measurement; it raises the fixed panel around the field by a
 * transform, or scrolls the field into view where there is no such panel. The lift is remembered,
 * so that measuring again starts from the panel's resting place and losing focus can undo it.
 * Besides, the keyboard's height is published as a CSS variable for style sheets.
 */
import { getCssZoom, isIPadApp, isTablet } from '../../platform/detect';
import { nativePlugin } from '../../platform/nativeShell';
import { keyboardHeight } from '../../platform/onScreenKeyboard';
import { DIAGRAM_EDITOR, isTextEntry } from '../../ui/textEntry';

const MARGIN = 12;
/** The keyboard takes this long to slide in. */
const DELAY_MS = 320;

interface KeyboardPlugin {
  setResizeMode(options: { mode: 'native' }): Promise<void>;
}

/** Keeps the field that is being typed into above the on-screen keyboard of a tablet. */
export function installKeyboardAvoidance(): () => void {
  if (!isTablet()) return () => undefined;
  if (isIPadApp()) resizeNatively();

  let field: HTMLElement | null = null;
  let pending: ReturnType<typeof setTimeout> | undefined;
  const lift = createLift();
  const events = new AbortController();
  const { signal } = events;

  const adjust = () => {
    // By the time the delay is over the field may have left the document. Fields in the diagram
    // editor are left alone.
    if (field?.isConnected && !field.closest(DIAGRAM_EDITOR)) bringIntoView(field, lift);
  };
  // Each call restarts the wait, so a burst of focus and resize events leads to a single
  // measurement after the last one.
  const schedule = () => {
    clearTimeout(pending);
    pending = setTimeout(adjust, DELAY_MS);
  };
  // Going from one field to the next runs this first, as `focusout` comes before `focusin`; the
  // next field is then measured afresh.
  const forget = () => {
    field = null;
    clearTimeout(pending);
    lift.undo();
  };

  document.addEventListener(
    'focusin',
    ({ target }) => {
      if (!(target instanceof Element) || !isTextEntry(target)) return;
      field = target;
      schedule();
    },
    { signal },
  );
  document.addEventListener('focusout', forget, { signal });
  window.addEventListener('resize', publishKeyboardHeight, { signal });
  window.visualViewport?.addEventListener('scroll', publishKeyboardHeight, { signal });
  window.visualViewport?.addEventListener(
    'resize',
    () => {
      publishKeyboardHeight();
      if (field) schedule();
    },
    { signal },
  );
  publishKeyboardHeight();

  return () => {
    // One abort removes all the listeners; the timer and the lift aren't tied to the signal and
    // are cleared separately.
    events.abort();
    forget();
  };
}

/** How far up a fixed panel moves so that its lower edge clears the keyboard. */
export function liftFor({ top, bottom }: { top: number; bottom: number }, visible: number): number {
  // A panel that covers the whole visible height has nowhere to go.
  const fillsView = top <= 0 && bottom >= visible;
  if (fillsView) return 0;
  // With 600 visible, a panel from 300 to 700 needs 700 − 588 = 112 and could rise 288, so it
  // rises 112. The upper edge has the last word, and a negative result becomes 0.
  const needed = Math.ceil(bottom - (visible - MARGIN));
  const possible = Math.floor(top - MARGIN);
  return Math.max(0, Math.min(needed, possible));
}

function bringIntoView(field: HTMLElement, lift: Lift): void {
  const visible = window.visualViewport?.height ?? window.innerHeight;
  const panel = fixedAncestor(field);
  if (panel) {
    const { top, bottom } = panel.getBoundingClientRect();
    // The measured box includes the present lift. Adding it back gives the resting place;
    // otherwise a raised panel would need nothing and fall down again.
    const raised = lift.heightOf(panel);
    const height = liftFor({ top: top + raised, bottom: bottom + raised }, visible);
    if (height > 0) lift.raise(panel, height);
    else lift.undo();
    return;
  }
  lift.undo();
  const { top, bottom } = field.getBoundingClientRect();
  if (bottom > visible - MARGIN || top < MARGIN) {
    field.scrollIntoView({ block: 'center', behavior: 'smooth' });
  }
}

interface Lift {
  raise(panel: HTMLElement, height: number): void;
  undo(): void;
  /** How far this panel is raised now. */
  heightOf(panel: HTMLElement): number;
}

/**
 * At most one panel is raised at a time: raising another first puts the former one back.
 */
function createLift(): Lift {
  let raised: Raised | null = null;

  const undo = () => {
    // A transform that somebody else has put there since is theirs.
    if (raised && raised.panel.style.transform === raised.given) {
      raised.panel.style.transform = raised.before;
    }
    raised = null;
  };

  return {
    undo,
    heightOf: (panel) => (raised?.panel === panel ? raised.height : 0),
    raise(panel, height) {
      // While the panel is raised its computed transform contains the lift, so the one noted
      // earlier is used again and lifts don't add up.
      const own = raised?.panel === panel ? raised.own : window.getComputedStyle(panel).transform;
      undo();
      const before = panel.style.transform;
      // Heights are screen pixels, but the interface zoom enlarges CSS pixels: 112 at a zoom of
      // 1.25 becomes −89.6px.
      const up = `translateY(${-height / getCssZoom()}px)`;
      panel.style.transform = own && own !== 'none' ? `${own} ${up}` : up;
      // `given` is read back from the style because the browser may write the value differently,
      // and `undo` compares it literally.
      raised = { panel, height, own, before, given: panel.style.transform };
    },
  };
}

interface Raised {
  panel: HTMLElement;
  height: number;
  /** The panel's transform without the lift, whether inline or from its style sheet. */
  own: string;
  /** Its inline transform before the lift, and the one put on it. */
  before: string;
  given: string;
}

function fixedAncestor(element: HTMLElement): HTMLElement | null {
  let ancestor = element.parentElement;
  while (ancestor && ancestor !== document.body) {
    if (window.getComputedStyle(ancestor).position === 'fixed') return ancestor;
    ancestor = ancestor.parentElement;
  }
  return null;
}

function publishKeyboardHeight(): void {
  document.documentElement.style.setProperty('--qv-teclado', `${keyboardHeight()}px`);
}

function resizeNatively(): void {
  nativePlugin<KeyboardPlugin>('Keyboard')
    ?.setResizeMode({ mode: 'native' })
    .catch(() => undefined);
}
