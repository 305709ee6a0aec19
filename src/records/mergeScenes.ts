import { effortFor, withWordsOf } from './sharedLabels';

/** What the merge looks at; everything else on an element travels along. */
export interface SceneElement {
  id: string;
  version: number;
  versionNonce?: number;
  /** Where it lies among the others: greater is nearer to the front. */
  index?: string | null;
  isDeleted?: boolean;
  /** When it was last changed, in milliseconds. */
  updated?: number;
  /** The picture that it shows. */
  fileId?: string | null;
}

export interface Scene<E extends SceneElement = SceneElement> {
  elements: readonly E[];
  appState: Record<string, unknown>;
  /** Pictures by their id. `null` says that there are no new ones. */
  files: Record<string, unknown> | null;
}

/** So long can a deletion be undone on a page that hasn't got the picture itself. */
const PICTURE_KEPT_MS = 24 * 60 * 60 * 1000;

/**
 * `sent` joins what is stored: whoever saves an old scene takes nothing from the others. Of `appState`
 * it holds what its person changed.
 */
export function mergeScenes<E extends SceneElement>(
  stored: Scene<E>,
  sent: Scene<E>,
  now: number,
): Scene<E> {
  const elements = mergeElements(stored.elements, sent.elements);
  const shown = new Set<string>();
  for (const { fileId, isDeleted, updated } of elements) {
    if (fileId && !(isDeleted && now - (updated ?? now) > PICTURE_KEPT_MS)) shown.add(fileId);
  }
  const files = Object.entries({ ...stored.files, ...sent.files }).filter(([id]) => shown.has(id));
  return {
    elements,
    appState: { ...stored.appState, ...sent.appState },
    files: Object.fromEntries(files),
  };
}

/**
 * All elements of both sides, each as it was changed last, and the words of everybody who wrote in it.
 * Whoever merges the same changes, in whatever order, has the same scene. `held` are those that the person
 * here is just drawing: the editor goes on writing into these very objects.
 */
export function mergeElements<E extends SceneElement>(
  local: readonly E[],
  received: readonly E[],
  held: ReadonlySet<string> = new Set(),
): E[] {
  const merged = new Map(local.map((element) => [element.id, element]));
  const effort = effortFor();
  for (const element of received) {
    const own = merged.get(element.id);
    if (own && held.has(element.id)) continue;
    const [newer, older] = own && !isNewer(element, own) ? [own, element] : [element, own];
    merged.set(element.id, older ? withWordsOf(newer, older, effort) : newer);
  }
  const elements = [...merged.values()];
  return elements.every((element) => element.index) ? elements.sort(byLayer) : elements;
}

function isNewer(received: SceneElement, own: SceneElement): boolean {
  if (received.version !== own.version) return received.version > own.version;
  if (received.versionNonce === undefined || own.versionNonce === undefined) return true;
  return received.versionNonce < own.versionNonce;
}

/** Two who add something at once give it the same place. */
function byLayer(a: SceneElement, b: SceneElement): number {
  const [left, right] = a.index === b.index ? [a.id, b.id] : [a.index ?? '', b.index ?? ''];
  return left < right ? -1 : 1;
}
