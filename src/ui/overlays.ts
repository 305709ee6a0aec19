import { type RefObject, useLayoutEffect, useMemo, useRef } from 'react';
import { expectPhoneBack } from '../platform/phoneBack';

type ElementRef = RefObject<Element | null>;

export interface OverlayOptions {
  /** Defaults to true, for overlays that exist only while they are open. */
  open?: boolean;
  /** What doesn't count as outside: the box itself, and the trigger that also closes it. */
  inside: ElementRef | ElementRef[];
  onClose: (how: 'escape' | 'press') => void;
  /** False: Escape is left to the page, but no overlay underneath hears it. */
  closesOnEscape?: boolean | (() => boolean);
  /** What a phone's Back does, else the same as Escape. False: it leads on to the step before. */
  onBack?: () => boolean;
  /** It isn't taken away when somebody goes elsewhere. */
  stays?: boolean;
  /**
   * What an outside press does.
   * - "swallow": closes, and the page underneath never hears of it (menus).
   * - "pass": closes, and goes on to what was pressed (drop-downs).
   * - a backdrop: only a whole click on it closes, begun and ended there, so that a text selection
   *   that ends outside keeps a dialog open.
   */
  press?: 'swallow' | 'pass' | ElementRef;
}

/**
 * The one stack of everything that lies over the page: menus, drop-downs, dialogs. Only the topmost
 * hears Escape or an outside press, so that Escape in a menu inside a dialog closes only the menu.
 */
export function useOverlay(options: OverlayOptions): void {
  const { open = true } = options;
  const latest = useRef(options);
  // Taken while drawing, because a dialog draws before the menu in it but mounts after it.
  const level = useMemo(() => (open ? nextLevel() : 0), [open]);

  useLayoutEffect(() => {
    latest.current = options;
  });
  useLayoutEffect(() => (level ? addOverlay({ level, options: latest }) : undefined), [level]);
}

/** The same for what is drawn without React. Returns the function that takes it away again. */
export const openOverlay = (options: Omit<OverlayOptions, 'open'>): (() => void) =>
  addOverlay({ level: nextLevel(), options: { current: options } });

/** Clears the way to the page, for somebody who goes elsewhere. What Escape never closes stays, and what somebody writes in. */
export function closeOverlays(): void {
  for (const { options } of [...stack].reverse()) {
    const { closesOnEscape, stays, onClose } = options.current;
    if (closesOnEscape !== false && !stays) onClose('escape');
  }
}

/**
 * What a phone's Back does. It belongs to no field, and what lies underneath never hears it. Answers whether there
 * was anything in front.
 */
export function goBackInTopmost(): boolean {
  const menuOfText = document.querySelector<HTMLElement>(OPEN_MENU_OF_TEXT);
  if (menuOfText) {
    menuOfText.click();
    return true;
  }
  const options = topmost()?.options.current;
  if (!options) return false;
  if (options.onBack) return options.onBack();
  options.onClose('escape');
  return true;
}

/** The tools of a text have menus of their framework, which are in no stack: the button of each closes it, too. */
const OPEN_MENU_OF_TEXT = '.bn-container button[aria-haspopup][aria-expanded="true"]';

function closeTopmost(): boolean {
  const options = topmost()?.options.current;
  if (!options) return false;
  const { closesOnEscape = true } = options;
  if (!(typeof closesOnEscape === 'function' ? closesOnEscape() : closesOnEscape)) return false;
  options.onClose('escape');
  return true;
}

interface Overlay {
  level: number;
  options: RefObject<OverlayOptions>;
}

const stack: Overlay[] = [];
let levels = 0;

const nextLevel = () => ++levels;
const topmost = () => stack.at(-1);

/** Whether nothing lies over this panel, which itself lies over the page. */
export function isOnTop(panel: Element): boolean {
  const inside = [topmost()?.options.current.inside ?? []].flat();
  return inside.some(({ current }) => current?.contains(panel) || panel.contains(current));
}

function addOverlay(overlay: Overlay): () => void {
  stack.push(overlay);
  stack.sort((a, b) => a.level - b.level);
  expectPhoneBack();
  return () => {
    stack.splice(stack.indexOf(overlay), 1);
  };
}

/** From the start: they are called before those that come later, and know the press that opens the first overlay. */
function listen() {
  window.addEventListener('keydown', onKeyDown, true);
  window.addEventListener('pointerdown', onPointerDown, true);
  for (const type of REST_OF_PRESS) window.addEventListener(type, onRestOfPress, true);
}

function onKeyDown(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.isComposing) return;
  if (closeTopmost()) consume(event);
}

/** What follows a pointer going down, up to the click that ends the press. */
const REST_OF_PRESS = [
  'mousedown',
  'pointerup',
  'mouseup',
  'click',
  'auxclick',
  'contextmenu',
] as const;

interface Press {
  began: PointerEvent;
  /** The overlay that was topmost when the press began: nobody else hears its end. */
  overlay: Overlay | undefined;
  swallowed: boolean;
}

let pressUnderWay: Press | null = null;

function onPointerDown(event: PointerEvent) {
  const overlay = topmost();
  const options = overlay?.options.current;
  const opening = pressUnderWay;
  const press: Press = { began: event, overlay, swallowed: false };
  pressUnderWay = press;
  if (!options || isInside(options, event.target)) return;
  const { press: reaction = 'swallow' } = options;
  if (typeof reaction === 'object') return;
  if (reaction === 'swallow') {
    press.swallowed = true;
    consume(event);
    // What the first half of a double click has opened stays.
    if (opening && opening.overlay !== overlay && isSecondHalf(event, opening.began)) return;
  }
  options.onClose('press');
}

const DOUBLE_CLICK_MS = 500;

const isSecondHalf = (event: PointerEvent, first: PointerEvent): boolean =>
  event.target === first.target &&
  event.timeStamp - first.timeStamp < DOUBLE_CLICK_MS &&
  Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY) < 5;

function onRestOfPress(event: MouseEvent) {
  // The clicks of the keyboard, of a program or of assistive technology belong to no press.
  const isBareClick = event.type === 'click' && event.detail === 0;
  const press = isBareClick ? null : pressUnderWay;
  if (press?.swallowed) {
    consume(event);
    return;
  }
  if (event.type !== 'click') return;
  const overlay = topmost();
  const options = overlay?.options.current;
  if (!options || (press && press.overlay !== overlay)) return;
  // The second click of a double one was meant for what opened this.
  if (event.detail > 1) return;
  const began = press ? press.began.target : event.target;
  if (isOnBackdrop(options, began) && isOnBackdrop(options, event.target)) {
    options.onClose('press');
  }
}

function isOnBackdrop(options: OverlayOptions, target: EventTarget | null): boolean {
  if (typeof options.press !== 'object') return false;
  return holds(options.press, target) && !isInside(options, target);
}

function isInside({ inside }: OverlayOptions, target: EventTarget | null): boolean {
  return [inside].flat().some((ref) => holds(ref, target));
}

function holds(ref: ElementRef, target: EventTarget | null): boolean {
  return target instanceof Node && ref.current?.contains(target) === true;
}

function consume(event: Event) {
  event.preventDefault();
  event.stopImmediatePropagation();
}

if (typeof window !== 'undefined') listen();
