import { changedAppState, stripTransientAppState } from './appState';
import { LabelsOfBoard } from './labels';
import type { AppState, BinaryFiles, BoardScene, ExcalidrawElement } from './types';

/** Both in one number, the nonce having 31 bits: this is asked of every element at every move. */
const signOf = ({ version, versionNonce }: ExcalidrawElement) => version * 2 ** 31 + versionNonce;

/** The picture that it shows. */
const fileOf = (element: ExcalidrawElement) =>
  !element.isDeleted && element.type === 'image' ? element.fileId : null;

/** Nobody gets the frame of a picture that may never be in it. */
const isComing = (element: ExcalidrawElement) =>
  element.type === 'image' && !element.fileId && !element.isDeleted;

/**
 * Tells what the person changed on a board from what only moved the view, and from what others changed. The
 * editor reports every scroll and every selection.
 */
export class ChangesOfBoard {
  private readonly seen = new Map<string, number>();
  /** What was read last, in the same order: nearly all of it is the same at the next move. */
  private last: readonly ExcalidrawElement[] = [];
  private lastSigns: number[] = [];
  private readonly pictures = new Set<string>();
  /** The elements that aren't deleted. */
  private readonly there = new Set<string>();
  readonly labels = new LabelsOfBoard();
  private state: Record<string, unknown> | null = null;

  /** What came from elsewhere is no change of this page. */
  take({ elements, files }: Pick<BoardScene, 'elements'> & { files?: BoardScene['files'] }) {
    for (const element of elements) {
      this.seen.set(element.id, signOf(element));
      if (element.isDeleted) this.there.delete(element.id);
      else this.there.add(element.id);
      this.labels.take(element);
    }
    for (const id of Object.keys(files ?? {})) this.pictures.add(id);
  }

  /** Null where nothing was drawn: a view that moved alone stores nothing. */
  read(
    elements: readonly ExcalidrawElement[],
    state: AppState,
    files: BinaryFiles,
  ): BoardScene | null {
    const signs = elements.map(signOf);
    const drawn = elements.filter((element, at) => {
      const isSame = element === this.last[at] && signs[at] === this.lastSigns[at];
      return !isSame && !isComing(element) && this.seen.get(element.id) !== signs[at];
    });
    this.last = elements;
    this.lastSigns = signs;
    const wasShown = (file: string) =>
      elements.some((one) => this.there.has(one.id) && fileOf(one) === file);
    // The server lets go of a picture that nothing shows any more.
    const back = new Set<string>(
      drawn.flatMap((one) => fileOf(one) ?? []).filter((id) => !wasShown(id)),
    );
    const added = Object.entries(files).filter(([id]) => !this.pictures.has(id) || back.has(id));
    const values = state as unknown as Record<string, unknown>;
    this.state ??= stripTransientAppState(values);
    const isRecoloured = this.state.viewBackgroundColor !== state.viewBackgroundColor;
    if (drawn.length === 0 && added.length === 0 && !isRecoloured) return null;
    for (const element of drawn) this.labels.read(element);

    const appState = changedAppState(values, this.state);
    this.state = { ...this.state, ...appState };
    this.take({ elements: drawn, files: Object.fromEntries(added) });
    return {
      // The editor goes on writing into its own objects.
      elements: drawn.map((element) => ({ ...element })),
      appState,
      // One that comes back is sent once more, and so it is another object.
      files:
        added.length > 0 ? Object.fromEntries(added.map(([id, file]) => [id, { ...file }])) : null,
    };
  }
}
