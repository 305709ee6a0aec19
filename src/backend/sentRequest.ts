import type { FunctionName, Method } from './contract';

/** A change on its way to the server, with all that another page needs to send it. */
export interface SentRequest {
  name: FunctionName;
  /** With its id, by which the server does it once. */
  body: object;
  method: Method | undefined;
  /** What it takes turns with. */
  turn: string | undefined;
  /** When it was asked for. Those of one moment stand in their order. */
  at: number;
  /** The id of this device for what it makes. */
  makes?: string | undefined;
  /** What makes the things that it names by such ids. */
  after?: readonly SentRequest[];
}
