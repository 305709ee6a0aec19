import type {
  AppState,
  BinaryFileData,
  ExcalidrawElement,
  ExcalidrawImperativeAPI,
} from '../scene/types';

type Drawing = Pick<
  ExcalidrawImperativeAPI,
  'getSceneElements' | 'getFiles' | 'getAppState' | 'addFiles'
>;

/** In one answer. With many more, those in sight would wait for the others. */
const AT_ONCE = 6;

/** A colleague's picture is on the server once their page has saved it. */
const AGAIN_AFTER_MS = [500, 3_000, 8_000];

/** Brings the pictures that a board shows and this page hasn't got yet, those in sight first. */
export class MissingPictures {
  /** While there are more to be had. */
  underWay: Promise<void> | undefined;
  private isLeft = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** Those that weren't there, how often, and when to ask again. */
  private readonly asked = new Map<string, { times: number; next: number }>();

  constructor(
    private readonly drawing: Drawing,
    private readonly read: (ids: string[]) => Promise<BinaryFileData[]>,
  ) {}

  /** Ends once there are no more to be had for now. */
  bring = (): Promise<void> => {
    this.isLeft = false;
    this.underWay ??= this.bringAll().finally(() => {
      this.underWay = undefined;
    });
    return this.underWay;
  };

  /** The server has these, or whatever there is, by now. */
  bringAgain(ids: Iterable<string> = [...this.asked.keys()]): Promise<void> {
    for (const id of ids) this.asked.delete(id);
    return this.bring();
  }

  /** Those of these elements, or of the whole board. */
  areThere(elements: readonly ExcalidrawElement[] = this.drawing.getSceneElements()): boolean {
    const files = this.drawing.getFiles();
    return elements.every((one) => one.type !== 'image' || !one.fileId || files[one.fileId]);
  }

  leave() {
    clearTimeout(this.timer);
    this.isLeft = true;
  }

  private async bringAll() {
    clearTimeout(this.timer);
    for (let ids = this.next(); ids.length > 0; ids = this.next()) {
      const files = await this.read(ids).catch(() => []);
      if (this.isLeft) return;
      this.drawing.addFiles(files);
      const came = new Set<string>(files.map(({ id }) => id));
      for (const id of ids) {
        const times = this.asked.get(id)?.times ?? 0;
        const wait = AGAIN_AFTER_MS[times] ?? Number.POSITIVE_INFINITY;
        if (came.has(id)) this.asked.delete(id);
        else this.asked.set(id, { times: times + 1, next: Date.now() + wait });
      }
    }
    // What has gone from the board meanwhile is asked for no more.
    const soonest = Math.min(...[...this.missing().keys()].map(this.nextTime));
    if (Number.isFinite(soonest)) this.timer = setTimeout(this.bring, soonest - Date.now());
  }

  private next(): string[] {
    const now = Date.now();
    const due = [...this.missing()].filter(([id]) => this.nextTime(id) <= now);
    const nearest = due.sort(([, one], [, other]) => one - other);
    return nearest.slice(0, AT_ONCE).map(([id]) => id);
  }

  private nextTime = (id: string) => this.asked.get(id)?.next ?? 0;

  /** How far each of them is from what is in sight. */
  private missing(): Map<string, number> {
    const files = this.drawing.getFiles();
    const state = this.drawing.getAppState();
    const away = new Map<string, number>();
    for (const one of this.drawing.getSceneElements()) {
      if (one.type !== 'image' || !one.fileId || files[one.fileId]) continue;
      const distance = distanceFromSight(one, state);
      away.set(one.fileId, Math.min(distance, away.get(one.fileId) ?? distance));
    }
    return away;
  }
}

type Box = { x: number; y: number; width: number; height: number };

const distanceFromSight = (
  { x, y, width, height }: Box,
  { scrollX, scrollY, zoom, width: seenWidth, height: seenHeight }: AppState,
) =>
  Math.hypot(
    Math.max(0, -scrollX - (x + width), x + scrollX - seenWidth / zoom.value),
    Math.max(0, -scrollY - (y + height), y + scrollY - seenHeight / zoom.value),
  );
