import { outliveThePage } from '../lastRequests';
import { onWindowEvent } from '../windowEvents';
import { removeDrafts, takeDraft } from './drafts';
import { type Merge, TypedText } from './typedText';

/** Every field that is on the screen or still has something to save. */
const open = new Map<string, TypedText<unknown>>();

/**
 * Opens a field with what the server answered. Its `value` is the newest text: what is still being
 * saved, or what an earlier page could not save any more.
 */
export function openTypedText<Value>(
  key: string,
  fromServer: Value,
  merge: Merge<Value> = (mine) => mine,
): TypedText<Value> {
  const known = open.get(key) as TypedText<Value> | undefined;
  if (known) {
    known.confirm(fromServer);
    return known;
  }
  const draft = takeDraft<Value>(key);
  const latest = draft ? united(draft) : fromServer;
  const typed = new TypedText(key, fromServer, latest, merge, () => {
    if (!typed.isWatched && !typed.isUnsaved) open.delete(key);
  });
  open.set(key, typed as TypedText<unknown>);
  // Not where the last save of the earlier page arrived after it was gone.
  typed.keepOnDevice();
  watchThePage();
  return typed;

  function united({ value, base }: { value: Value; base: Value }): Value {
    return base === fromServer || value === fromServer ? value : merge(value, base, fromServer);
  }
}

/** It is on a screen of this page, or still being saved. */
export const isTextOpen = (key: string): boolean => open.has(key);

/** Saves everything that is unsaved. */
export const flushTypedTexts = () =>
  Promise.all([...open.values()].map((typed) => typed.flush())).then(() => {});

/** Nothing of the person who signs out may stay on the device, nor be saved by the next one. */
export function forgetTypedTexts() {
  open.clear();
  removeDrafts();
}

let isWatching = false;

function watchThePage() {
  if (isWatching || typeof window === 'undefined') return;
  isWatching = true;
  const keepAll = () => [...open.values()].map((typed) => typed.keepOnDevice()).every(Boolean);
  const leave = () => {
    keepAll();
    outliveThePage(() => void flushTypedTexts());
  };
  document.addEventListener('visibilitychange', () => document.hidden && leave());
  window.addEventListener('pagehide', leave);
  window.addEventListener('online', () => void flushTypedTexts());
  onWindowEvent('qv:servidor-de-vuelta', () => void flushTypedTexts());
  window.addEventListener('beforeunload', (event) => {
    if (!keepAll()) event.preventDefault();
  });
}
