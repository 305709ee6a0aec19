import { browserDatabase, TYPED_TEXTS } from '../../platform/database';
import { readJson, removeKey, storedKeys, writeJson } from '../../platform/storage';
import { newUuid } from '../../platform/uuid';
import { isRecord } from '../../records/isRecord';
import { makersOfName, nameNow } from '../madeHere';
import type { SentRequest } from '../sentRequest';
import { storedUser } from '../tokens';
import { pagesThere, THIS_PAGE } from './pages';

/** What this device has of a text that the server may not have, and the text it grew from. */
export interface Draft<Value> {
  value: Value;
  base: Value;
}

export interface LeftDraft extends Draft<unknown> {
  /** The person, a name of its own, and the text's key. */
  id: string;
  /** The page that looks after it; empty where none does. */
  page: string;
  at: number;
  /** What makes the item that its key names, where the server had still to give that an id. */
  after?: readonly SentRequest[];
}

const database = browserDatabase(TYPED_TEXTS, 1, (texts) => {
  texts.createObjectStore('drafts', { keyPath: 'id' });
});

const change = (act: (drafts: IDBObjectStore) => unknown) =>
  database.within(['drafts'], 'readwrite', (drafts) => void act(drafts));

const PREFIX = 'draft_';

export const presentPerson = (): string => storedUser()?.id ?? '';

const ofPerson = (person: string) => IDBKeyRange.bound(`${person}/`, `${person}/\uffff`);

export const isOf =
  (person: string) =>
  ({ id }: LeftDraft): boolean =>
    id.startsWith(`${person}/`);

export const keyOf = ({ id }: Pick<LeftDraft, 'id'>) => nameNow(id.split('/').slice(2).join('/'));

/** The place on this device for what one page types into one text. */
export class DraftPlace<Value> {
  private readonly id: string;
  /** Counts what was asked for, so that nothing old comes in late. */
  private turn = 0;
  private last = 0;

  constructor(person: string, key: string) {
    this.id = `${person}/${newUuid()}/${key}`;
  }

  private kept(draft: Draft<Value>, page = THIS_PAGE): LeftDraft {
    // Later is newer, also where the clock has been put back.
    this.last = Math.max(this.last + 1, Date.now());
    return { ...draft, id: this.id, page, at: this.last, after: makersOfName(this.id) };
  }

  /** While somebody types: this reaches the disk, so that not even a crash takes it. */
  async keep(draft: Draft<Value>): Promise<void> {
    this.turn += 1;
    const { turn } = this;
    await change((drafts) => drafts.put(this.kept(draft))).catch(() => {
      if (turn === this.turn) this.keepNow(draft);
    });
  }

  /** For a page that may be gone the next moment. Answers whether it is there. */
  keepNow(draft: Draft<Value>, page?: string): boolean {
    this.turn += 1;
    return writeJson(PREFIX + this.id, this.kept(draft, page));
  }

  forget(): void {
    if (this.turn === 0) return;
    this.turn += 1;
    void forgetDraft(this.id);
  }
}

export async function forgetDraft(id: string): Promise<void> {
  removeKey(PREFIX + id);
  await change((drafts) => drafts.delete(id)).catch(() => {});
}

/** Takes over what pages left that are gone by now, the newest first. Of several pages one gets it. */
export function takeLeftDrafts(isWanted: (draft: LeftDraft) => boolean): Promise<LeftDraft[]> {
  const person = presentPerson();
  const take = async () => {
    const there = await pagesThere();
    const left = (await draftsOf(person)).filter(
      (draft) => !there.has(draft.page) && isWanted(draft),
    );
    for (const draft of left) {
      const isTaken = await change((drafts) => drafts.put({ ...draft, page: THIS_PAGE })).then(
        () => true,
        () => false,
      );
      if (isTaken) removeKey(PREFIX + draft.id);
    }
    return left;
  };
  return navigator.locks ? navigator.locks.request('qv-left-texts', take) : take();
}

/** Whatever this device has of a person's texts, in whichever page. */
export async function draftsOf(person: string): Promise<LeftDraft[]> {
  const stored = await database
    .within(
      ['drafts'],
      'readonly',
      (drafts): IDBRequest<LeftDraft[]> => drafts.getAll(ofPerson(person)),
    )
    .then(({ result }) => result)
    .catch(() => []);
  const newest = new Map<string, LeftDraft>();
  for (const draft of [...stored, ...leftInAHurry(person)]) {
    if (draft.at >= (newest.get(draft.id)?.at ?? 0)) newest.set(draft.id, draft);
  }
  return [...newest.values()].sort((one, other) => other.at - one.at);
}

const leftInAHurry = (person: string): LeftDraft[] =>
  storedKeys()
    .filter((key) => key.startsWith(`${PREFIX}${person}/`))
    .map(readJson)
    .filter((draft): draft is LeftDraft => isRecord(draft) && 'value' in draft && 'base' in draft);

export function forgetDraftsOf(person: string): void {
  for (const key of storedKeys()) if (key.startsWith(`${PREFIX}${person}/`)) removeKey(key);
  change((drafts) => drafts.delete(ofPerson(person))).catch(() => {});
}
