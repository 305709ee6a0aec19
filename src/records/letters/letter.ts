import * as Y from 'yjs';

export type IsTheirs = (letter: Y.ID) => boolean;

/** A letter of a line, or what stands there in place of one. */
export interface Letter {
  id: Y.ID;
  sign: string;
  /** What stood before and behind it when it was written. */
  origins?: readonly (Y.ID | null)[];
  /** Whoever made a change took it out, and knew of it. */
  isTaken: boolean;
  /** It was no longer there when the change came. */
  wasGone: boolean;
  /** Somebody had taken it out by itself. */
  isErased?: boolean;
  isGone: boolean;
}

export const nameOf = ({ client, clock }: Y.ID) => `${client}-${clock}`;

export const isSame = (one: Y.ID | null | undefined, other: Y.ID | null | undefined): boolean =>
  Y.compareIDs(one ?? null, other ?? null);

export const nth = ({ client, clock }: Y.ID, at: number): Y.ID => Y.createID(client, clock + at);
