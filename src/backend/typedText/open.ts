import { forgetUnanswered, KEPT_REQUEST } from '../keptRequests';
import { outliveThePage } from '../lastRequests';
import { isSameText } from '../madeHere';
import type { SentRequest } from '../sentRequest';
import { onWindowEvent } from '../windowEvents';
import {
  type Draft,
  draftsOf,
  forgetDraft,
  forgetDraftsOf,
  isOf,
  keyOf,
  type LeftDraft,
  presentPerson,
  takeLeftDrafts,
} from './drafts';
import { showPage } from './pages';
import { type Merge, TypedText } from './typedText';

/** Every field that is on the screen or still has something to save. */
const open = new Map<string, TypedText<unknown>>();

/** It may have been opened before the server gave its item an id. */
const openText = (key: string) =>
  open.get(key) ?? [...open.values()].find((typed) => isSameText(typed.key, key));

/** What earlier pages left of texts that nobody has opened here yet, the newest first. */
let left: LeftDraft[] = [];

/**
 * Opens a field with what the server answered. Its `value` is the newest text: what is still being saved. What
 * earlier pages, or other tabs, could not save any more comes in a moment later, unless `leftTexts` was asked before.
 */
export function openTypedText<Value>(
  key: string,
  fromServer: Value,
  merge?: Merge<Value>,
): TypedText<Value> {
  leaveTypedTexts();
  const known = openText(key) as TypedText<Value> | undefined;
  if (known) {
    known.confirm(fromServer);
    return known;
  }
  const typed = new TypedText(key, fromServer, merge, () => {
    if (!typed.isWatched && !typed.isUnsaved && open.get(key) === typed) open.delete(key);
  });
  open.set(key, typed as TypedText<unknown>);
  watchThePage();
  handOver();
  void leftTexts();
  return typed;
}

/** It is on a screen of this page, or still being saved. */
export const isTextOpen = (key: string): boolean => openText(key) !== undefined;

let finding: Promise<void> | null = null;

/** The keys of the texts of which pages that are gone left something, and that nobody has opened here yet. */
export async function leftTexts(): Promise<string[]> {
  // Requests are left to the page that sends them.
  finding ??= takeLeftDrafts((draft) => keyOf(draft) !== KEPT_REQUEST)
    .then((found) => {
      const known = new Set(left.map(({ id }) => id));
      left.push(...found.filter(({ id }) => !known.has(id)));
    })
    .catch((error) => console.warn('[typed texts] what is left was not read:', error))
    .finally(() => {
      finding = null;
    });
  await finding;
  handOver();
  return [...new Set(ownLeft().map(keyOf))];
}

/** What makes the items of those that had no id of the server's yet. */
export async function makersOfLeft(): Promise<SentRequest[]> {
  await leftTexts();
  return ownLeft().flatMap(({ after = [] }) => after);
}

/** What they left under a key that is no text's. Whoever takes it sees to it from now on. */
export async function takeLeft(key: string): Promise<LeftDraft[]> {
  const found = await takeLeftDrafts((draft) => keyOf(draft) === key).catch(() => []);
  const again = ownLeft().filter((draft) => keyOf(draft) === key);
  left = left.filter((draft) => !again.includes(draft));
  return [...again, ...found];
}

/** For whoever comes next. */
export const leaveAgain = (draft: LeftDraft) => void left.push(draft);

/** Another person may have been signed in here before. */
const ownLeft = () => left.filter(isOf(presentPerson()));

/** Whoever has a text open saves what was left of it with the rest. */
function handOver() {
  const found = ownLeft().filter((draft) => isTextOpen(keyOf(draft)));
  if (found.length === 0) return;
  left = left.filter((draft) => !found.includes(draft));
  for (const key of new Set(found.map(keyOf))) {
    const ofText = found.filter((draft) => keyOf(draft) === key);
    openText(key)?.recover(ofText);
    for (const { id } of ofText) forgetDraft(id);
  }
}

/** What this device has of a text and the server doesn't, with the text it grew from. */
export async function unsavedText<Value>(key: string): Promise<Draft<Value> | null> {
  const typed = openText(key);
  if (typed?.isUnsaved) return typed.draft as Draft<Value>;
  const drafts = await draftsOf(presentPerson());
  return (drafts.find((draft) => keyOf(draft) === key) as Draft<Value> | undefined) ?? null;
}

/** Its person doesn't want it any more, or has it elsewhere. */
export async function dropText(key: string): Promise<void> {
  const typed = openText(key);
  typed?.end({ isLeft: false });
  open.delete(typed?.key ?? key);
  const drafts = await draftsOf(presentPerson());
  const dropped = drafts.filter((draft) => keyOf(draft) === key);
  await Promise.all(dropped.map(({ id }) => forgetDraft(id)));
}

/** Saves everything that is unsaved. */
export const flushTypedTexts = () =>
  Promise.all([...open.values()].map((typed) => typed.flush())).then(() => {});

/** Whether this device has words of the person that the server may not have: in this page, or in any other. */
export async function isAnyTextUnsaved(): Promise<boolean> {
  if ([...open.values()].some((typed) => typed.isUnsaved)) return true;
  return (await draftsOf(presentPerson())).length > 0;
}

/** Nothing of the person who signs out may stay on the device. */
export function forgetTypedTexts() {
  const mine = ownLeft();
  left = left.filter((draft) => !mine.includes(draft));
  forgetUnanswered();
  forgetDraftsOf(presentPerson());
  for (const typed of open.values()) typed.end({ isLeft: false });
  open.clear();
}

/** Where a session has ended by itself, what isn't saved waits on the device for its person. */
export function leaveTypedTexts() {
  for (const [key, typed] of open) {
    if (typed.isOfPresentPerson) continue;
    typed.end({ isLeft: true });
    open.delete(key);
  }
}

let isWatching = false;

function watchThePage() {
  if (isWatching || typeof window === 'undefined') return;
  isWatching = true;
  showPage();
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
