import { newUuid } from '../platform/uuid';
import { HandedOver } from './handedOver';
import type { SentRequest } from './sentRequest';

type Id = number | string;

/** What is made here goes by an id of this device until the server has answered. */
const ID = 'tmp-[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}';
const ONE = new RegExp(`^${ID}$`);
const ANY = new RegExp(ID, 'g');

export const newIdHere = () => `tmp-${newUuid()}`;

export const isIdHere = (id: unknown): id is string => typeof id === 'string' && ONE.test(id);

interface Making {
  request: SentRequest;
  /** What the server calls it; fails where it could not be made. */
  id: Promise<Id>;
}

const makings = new Map<string, Making>();
const known = new Map<string, Id>();

const asked = new HandedOver<string>();

/**
 * Makes something under an id of this device, with a call that is sent until the server answers. Whatever is asked for
 * meanwhile may name that id: it is sent once the server's own is known, by this page or by the next one.
 */
export const makeHere = <Made>(id: string, make: () => Promise<Made>): Promise<Made> =>
  asked.during(id, make);

/** For the call with which the making begins. */
export const takeMade = () => asked.take();

/** Remembers the request whose answer will tell the id. */
export function noteMaking(request: SentRequest, reply: Promise<object>): void {
  const { makes } = request;
  if (!makes) return;
  const id = reply.then((answer) => learnId(makes, answer));
  // Whoever makes it hears of the failure.
  id.catch(() => {});
  makings.set(makes, { request, id });
}

export function learnId(made: string, answer: object): Id {
  const id = (answer as { data?: { id?: Id } }).data?.id;
  if (id === undefined) throw new Error('No id in the answer');
  known.set(made, id);
  return id;
}

export const isKnownId = (made: string): boolean => known.has(made);

/** What the server calls it; fails where it could not be made. */
export const serverId = async (id: Id): Promise<Id> => makings.get(String(id))?.id ?? id;

export const isSameId = (one: Id, other: Id): boolean =>
  String(idNow(one)) === String(idNow(other));

const idNow = (id: Id): Id => known.get(String(id)) ?? id;

/** A name that holds an id, such as the key of a text. */
export const nameNow = (name: string): string => name.replace(ANY, (id) => String(idNow(id)));

/** Of the keys of two texts. */
export const isSameText = (one: string, other: string): boolean => nameNow(one) === nameNow(other);

/** The same fields with the ids that the server has given by now. */
export function withIdsNow<Fields>(fields: Fields): Fields {
  return (known.size > 0 ? changed(fields, idNow) : fields) as Fields;
}

function changed(value: unknown, change: (id: string) => unknown): unknown {
  if (isIdHere(value)) return change(value);
  if (Array.isArray(value)) return value.map((each) => changed(each, change));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, each]) => [name, changed(each, change)]),
  );
}

/** Null where it can be sent as it is; else when the server has told the ids in it. */
export function idsToCome(fields: unknown): Promise<unknown> | null {
  const ids = idsIn(fields).flatMap((id) => makings.get(id)?.id ?? []);
  return ids.length > 0 ? Promise.all(ids) : null;
}

/** What has to be sent before, by whoever sends this. */
export const makersOf = (fields: unknown): SentRequest[] => requestsFor(idsIn(fields));

/** The same for what is kept under a name that holds an id. */
export const makersOfName = (name: string): SentRequest[] => requestsFor(name.match(ANY) ?? []);

const requestsFor = (ids: readonly string[]) => ids.flatMap((id) => makings.get(id)?.request ?? []);

function idsIn(fields: unknown): string[] {
  const found = new Set<string>();
  if (makings.size > 0) changed(fields, (id) => found.add(id));
  return [...found];
}
