import type { Collaborator, SocketId } from '@excalidraw/excalidraw/types';
import { type ChannelSeat, enterChannel } from '../../backend/pageChannel';
import { isRecord } from '../../records/isRecord';
import type { ExcalidrawElement } from './types';

/** Colleagues see a stroke while it is drawn. */
const SCENE_EVERY_MS = 50;
const POINTER_EVERY_MS = 60;
const POINTER_STAYS_MS = 8_000;
/** Whoever comes has read the rest from the server, and a lost connection is noticed within it. */
const RECENT_MS = 2 * 60_000;

export const NOBODYS_COLOUR = '#9951FF';

export interface Pointer {
  x: number;
  y: number;
  button: 'up' | 'down';
}

interface Options {
  canvasId: number | string;
  /** Who only looks shows where they point, and sends nothing that is drawn. */
  canEdit: boolean;
  user: { name: string; color: string };
  /** What has changed on the board since then, deleted elements included. */
  changedSince(time: number): readonly ExcalidrawElement[];
  onScene(elements: ExcalidrawElement[]): void;
  /** The server has these by now. */
  onPictures(ids: string[]): void;
  onPointers(pointers: Map<SocketId, Collaborator>): void;
  /** The channel is there again: what was said meanwhile was missed. */
  onBack(): void;
}

/** The drawing component colours a pointer by its id: a single letter names one of 37 hues. */
function idOfColour(colour: string): string {
  const [, hue = 265] = /^hsl\((\d+)/.exec(colour) ?? [];
  return String.fromCharCode(2 * 37 + (Math.round(Number(hue) / 10) % 37));
}

/** One board as several people draw on it at the same time. */
export class Coediting {
  private readonly own = `c-${Math.random().toString(36).slice(2)}`;
  private readonly seat: ChannelSeat;
  private readonly pointers = new Map<SocketId, Collaborator>();
  private readonly expiries = new Map<string, ReturnType<typeof setTimeout>>();
  /** What was drawn since the last message. */
  private unsent = new Map<string, ExcalidrawElement>();
  private sending: Promise<void> | undefined;
  /** Where the person points while they draw. */
  private unsentPointer: Pointer | undefined;
  private lastPointer = 0;
  private lostAt = 0;

  constructor(private readonly options: Options) {
    this.seat = enterChannel(`canvas-${options.canvasId}`, {
      hear: (event, payload) => isRecord(payload) && this.hear(event, payload),
      onJoined: (isAgain) => {
        void this.say('sync-request', {});
        if (!isAgain) return;
        this.sayChangedSince(this.lostAt - RECENT_MS);
        options.onBack();
      },
      onLost: () => {
        this.lostAt = Date.now();
      },
    });
  }

  drawn(elements: readonly ExcalidrawElement[]) {
    if (!this.options.canEdit) return;
    for (const element of elements) this.unsent.set(element.id, element);
    this.sending ??= this.sendDrawn().finally(() => {
      this.sending = undefined;
    });
  }

  pointed(pointer: Pointer) {
    if (Date.now() - this.lastPointer < POINTER_EVERY_MS) return;
    this.lastPointer = Date.now();
    // It travels with what is drawn there: for either alone colleagues would have their boards drawn anew.
    if (this.sending) this.unsentPointer = pointer;
    else void this.say('pointer', this.signed(pointer));
  }

  private signed({ x, y, button }: Pointer) {
    const { name, color } = this.options.user;
    return { id: this.own, x, y, button, name, color };
  }

  leave() {
    if (this.unsent.size > 0) void this.sayDrawn();
    for (const expiry of this.expiries.values()) clearTimeout(expiry);
    this.seat.leave();
  }

  /** One message after another: where the network is slow, each has more in it. */
  private async sendDrawn() {
    while (this.unsent.size > 0) {
      const pause = new Promise((resolve) => setTimeout(resolve, SCENE_EVERY_MS));
      await Promise.all([this.sayDrawn(), pause]);
    }
    const pointer = this.takePointer();
    if (pointer) void this.say('pointer', pointer);
  }

  private takePointer() {
    const pointer = this.unsentPointer && this.signed(this.unsentPointer);
    this.unsentPointer = undefined;
    return pointer;
  }

  private sayDrawn(): Promise<unknown> {
    const elements = [...this.unsent.values()];
    this.unsent = new Map();
    return this.say('scene', { elements, pointer: this.takePointer() });
  }

  private say(event: string, payload: object): Promise<unknown> {
    // The same board may stand in another tab of this page, which the backend doesn't tell.
    this.seat.tellPage(event, payload);
    return this.seat.say(event, payload).catch(() => {});
  }

  private hear(event: string, payload: Record<string, unknown>) {
    const { elements, pointer, pictures } = payload;
    if (event === 'scene' && Array.isArray(elements)) this.options.onScene(elements);
    if (event === 'scene' && Array.isArray(pictures)) this.options.onPictures(pictures);
    if (event === 'scene' && isRecord(pointer)) this.receivePointer(pointer);
    if (event === 'pointer') this.receivePointer(payload);
    if (event === 'sync-request') this.sayChangedSince(Date.now() - RECENT_MS);
  }

  private sayChangedSince(time: number) {
    const elements = this.options.canEdit ? this.options.changedSince(time) : [];
    if (elements.length > 0) void this.say('scene', { elements });
  }

  private receivePointer({ id, x, y, button, name, color }: Record<string, unknown>) {
    if (typeof id !== 'string' || !id || typeof x !== 'number' || typeof y !== 'number') return;
    const colour = typeof color === 'string' ? color : NOBODYS_COLOUR;
    const socket = id as SocketId;
    this.pointers.set(socket, {
      id: idOfColour(colour),
      username: typeof name === 'string' && name ? name : 'Alguien',
      pointer: { x, y, tool: 'pointer' },
      button: button === 'down' ? 'down' : 'up',
      color: { background: colour, stroke: colour },
    });
    this.options.onPointers(new Map(this.pointers));
    clearTimeout(this.expiries.get(id));
    this.expiries.set(
      id,
      setTimeout(() => {
        this.pointers.delete(socket);
        this.options.onPointers(new Map(this.pointers));
      }, POINTER_STAYS_MS),
    );
  }
}
