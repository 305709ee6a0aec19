import { setTimeout as pause } from 'node:timers/promises';
import type { BrowserContext, Page } from 'playwright-core';
import type { TestPerson } from '../server/testing/server';
import { type Bloque, parsearBloques, textoDeBloque } from '../src/records/richContent';
import { dragLine, LINE, lines } from './openText';

/**
 * People who type numbered words into one text ("a1 a2 a3…", each with a letter of their own) while all kinds of
 * things go wrong. In the end each word has to stand there once, and in its writer's order.
 */

/** A text, and how an outside program reads it and writes it back. */
export interface WrittenText {
  /** The address of the page that shows it. */
  path: string;
  /** What holds its editor. */
  area: string;
  /** A note on a board, which the writers also move. */
  isNote?: boolean;
  /** A table, in which each of them has a cell. */
  isTable?: boolean;
  read(): Promise<{ content: string; hash?: string | null }>;
  /** False where somebody else wrote since. */
  write(content: string, hash?: string | null): Promise<boolean>;
}

export type Trouble =
  'offline' | 'reload' | 'close' | 'late' | 'close offline' | 'drag' | Leaving | Undone | Arranging;

/** What somebody makes of the line that a colleague is writing. */
type Arranging = 'indent' | 'heading' | 'part' | 'join';

/** They take it back once the colleague has gone on in it. */
type Undone = `${typeof UNDONE}${'indent' | 'heading'}`;
const UNDONE = 'undone: ';
const UNDONE_AFTER_MS = 1_000;

/** The same at the moment in which the writer closes the page, whose last words the other one hasn't heard yet. */
type Leaving = `${typeof LEAVING}${Arranging}`;
const LEAVING = 'gone: ';

/** The keys for it, at the beginning of that line. */
const ARRANGING: Record<Arranging, readonly string[]> = {
  indent: ['Tab'],
  heading: ['Control+Alt+1'],
  part: ['Control+ArrowRight', 'Enter'],
  // The words on both sides stay apart.
  join: ['Space', 'Home', 'Backspace'],
};

const isLeaving = (trouble: Trouble): trouble is Leaving => trouble.startsWith(LEAVING);

const isUndone = (trouble: Trouble): trouble is Undone => trouble.startsWith(UNDONE);

const isArranging = (trouble: Trouble): trouble is Arranging => trouble in ARRANGING;

const WRITERS = 'abcd';
const PROGRAM = 'p';

/** The line in which each writer begins. */
export const FIRST_LINES = [...WRITERS, PROGRAM].map((letter) => `<p>${letter}0</p>`).join('');

/** The same, two side by side. */
export const FIRST_CELLS = `<table>${[...WRITERS, PROGRAM, '']
  .map((letter) => letter && `<td>${letter}0</td>`)
  .map((cell, at) => (at % 2 ? `${cell || '<td></td>'}</tr>` : `<tr>${cell}`))
  .join('')}</table>`;

/** Where the note lies on its board. */
export const NOTE = { x: 350, y: 80 };

const WORDS_A_LINE = 8;
const LATE_MS = 1_500;
/** Until the server has what was typed last. */
const TAKEN_MS = 250;
/** Words that a trouble lasts. */
const LASTING = 6;

export async function signedIn(context: BrowserContext, person: TestPerson | undefined) {
  if (!person) throw new Error('Nobody signs in');
  const { id, email, token } = person;
  await context.addInitScript(
    ([token = '', user = '']) => {
      localStorage.setItem('authToken', token);
      localStorage.setItem('authUser', user);
    },
    [token, JSON.stringify({ id, email })],
  );
}

class Writer {
  page!: Page;
  protected line = '';
  private restored: (() => Promise<unknown>) | null = null;

  constructor(
    readonly letter: string,
    private readonly context: BrowserContext,
    private readonly url: string,
    protected readonly text: WrittenText,
    private readonly colleague = context,
  ) {
    this.line = `${letter}0`;
  }

  get editor() {
    return this.page.locator(`${this.text.area} .bn-editor[contenteditable=true]`);
  }

  async open({ hearsAfter = 0 } = {}): Promise<void> {
    this.page = await this.context.newPage();
    if (hearsAfter > 0) {
      await this.page.routeWebSocket(/realtime/, (page) => {
        const server = page.connectToServer();
        server.onMessage((message) => void setTimeout(() => page.send(message), hearsAfter));
      });
    }
    await this.load(() => this.page.goto(this.url + this.text.path));
  }

  /** Loads the page anew. */
  reload = () => this.load(() => this.page.reload());

  /** A server that is away for a moment keeps nobody from coming. */
  private async load(how: () => Promise<unknown>): Promise<void> {
    const isThere = () =>
      this.enter().then(
        () => true,
        () => false,
      );
    await how().catch(() => {});
    while (!(await isThere())) {
      await this.page.goto(this.url + this.text.path).catch(() => {});
    }
    await this.goOn();
  }

  protected async enter(): Promise<void> {
    await this.editor.waitFor({ timeout: 15_000 });
  }

  private linesOf = (letter: string) =>
    this.editor.locator(LINE, {
      hasText: new RegExp(`(^|\\s)${letter}\\d*(\\s|$)`),
    });

  /** Behind what was written last, which may take a moment to be there. */
  protected async goOn(): Promise<void> {
    const own = this.linesOf(this.letter);
    // Somebody may have parted the line, or joined another one to it.
    const last = this.line.split(' ').slice(-2).join(' ');
    const isThere = async () => `${await own.last().textContent()} `.includes(`${last} `);
    for (let waited = 0; waited < 20_000 && !(await isThere()); waited += 200) await pause(200);
    // The page may still move under the pointer, as it does for people, who look where the cursor is.
    const isBehind = () =>
      own.last().evaluate((line) => {
        const { anchorNode, anchorOffset = 0 } = getSelection() ?? {};
        if (!anchorNode || !line.contains(anchorNode)) return false;
        const rest = document.createRange();
        rest.setStart(anchorNode, anchorOffset);
        rest.setEnd(line, line.childNodes.length);
        return !/\w\d/.test(rest.toString());
      });
    do {
      // In the last row of a long line, where the key stops.
      const { width = 1, height = 1 } = (await own.last().boundingBox()) ?? {};
      const position = { x: width - 1, y: height - 4 };
      // It may have become shorter meanwhile.
      await own
        .last()
        .click({ position, timeout: 2_000 })
        .catch(() => {});
      await this.page.keyboard.press('End');
    } while (!(await isBehind()));
  }

  /** At the speed of a quick typist. `troubles` says before which word something happens. */
  async write(from: number, to: number, troubles: Partial<Record<number, Trouble>> = {}) {
    let end = 0;
    for (let number = from; number <= to; number++) {
      const trouble = troubles[number];
      if (trouble) {
        await this.restored?.();
        end = number + LASTING;
        await this.begin(trouble, `${this.letter}${number}`);
      } else await this.type(`${this.letter}${number}`);
      if (number === end || number === to) {
        await this.restored?.();
        this.restored = null;
      }
    }
  }

  private async type(word: string) {
    if (!this.text.isTable && this.line.split(' ').length >= WORDS_A_LINE) {
      await this.page.keyboard.press('Enter');
      this.line = '';
    }
    await this.letters(this.line ? ` ${word}` : word);
  }

  private async letters(letters: string) {
    await this.page.keyboard.type(letters, { delay: 60 });
    this.line += letters;
  }

  private async begin(trouble: Trouble, word: string) {
    if (trouble === 'offline') {
      await this.context.setOffline(true);
      this.restored = () => this.context.setOffline(false);
      return this.type(word);
    }
    if (trouble === 'late') {
      const { page } = this;
      await page.route('**/functions/v1/**', async (route) => {
        await pause(LATE_MS);
        await route.continue().catch(() => {});
      });
      this.restored = () => page.unroute('**/functions/v1/**');
      return this.type(word);
    }
    if (isLeaving(trouble))
      return this.leaveWhile(trouble.slice(LEAVING.length) as Arranging, word);
    if (isUndone(trouble) || isArranging(trouble) || trouble === 'drag') {
      const before = await this.shapeOfColleague();
      if (trouble === 'drag') await this.drag();
      else await this.arrange(trouble.replace(UNDONE, '') as Arranging);
      // What a line is already can't be taken back.
      if (isUndone(trouble) && (await this.shapeOfColleague()) !== before) {
        await pause(UNDONE_AFTER_MS);
        await this.page.keyboard.press('Control+z');
      }
      await this.goOn();
      return this.type(word);
    }
    // In the middle of the word.
    await this.type(word.slice(0, -1));
    if (trouble === 'reload') await this.reload();
    else {
      if (trouble === 'close offline') await this.context.setOffline(true);
      await this.page.close();
      await this.context.setOffline(false);
      await this.open();
    }
    await this.letters(word.slice(-1));
  }

  private async leaveWhile(how: Arranging, word: string) {
    const { letter, line, url, text } = this;
    const Alike = this.constructor as typeof Writer;
    const other = new Alike(letter, this.colleague, url, text);
    other.line = line;
    await other.open({ hearsAfter: LATE_MS });
    await this.type(word);
    await pause(TAKEN_MS);
    await this.page.close();
    await other.reshape(how);
    await pause(TAKEN_MS);
    await other.page.close();
    await this.open();
  }

  private get lineOfColleague() {
    const letter = WRITERS[(WRITERS.indexOf(this.letter) + 1) % WRITERS.length] ?? '';
    return this.linesOf(letter).last();
  }

  /** Its kind, and how deep it lies. */
  protected shapeOfColleague = (): Promise<string> =>
    this.lineOfColleague.evaluate((line) => {
      let shape = line.tagName;
      for (let at = line.closest('.bn-block-group'); at; shape += '·') {
        at = at.parentElement?.closest('.bn-block-group') ?? null;
      }
      return shape;
    });

  protected async arrange(how: Arranging): Promise<void> {
    await this.lineOfColleague.click();
    await this.reshape(how);
  }

  /** Below the next line, so that what its writer wrote before stays above it. */
  protected async drag(): Promise<void> {
    const from = this.lineOfColleague;
    const words = await from.textContent();
    const all = this.editor.locator(LINE);
    const place = (await all.allTextContents()).indexOf(words ?? '');
    const isLast = place < 0 || place + 1 >= (await all.count());
    if (!this.text.isTable && !isLast) await dragLine(from, all.nth(place + 1));
  }

  /** The line in which the cursor is. */
  protected async reshape(how: Arranging): Promise<void> {
    if (this.text.isTable) return;
    for (const key of ['Home', ...ARRANGING[how]]) await this.page.keyboard.press(key);
  }

  /** The words that stand there now, in their order. */
  async words(): Promise<string[]> {
    return (await lines(this.page, this.text.area)).join(' ').split(/\s+/).filter(Boolean);
  }
}

class NoteWriter extends Writer {
  override get editor() {
    return this.page.locator(`${this.text.area} textarea`);
  }

  protected override async enter(): Promise<void> {
    const board = this.page.locator(this.text.area);
    await board.locator('canvas').first().waitFor({ timeout: 15_000 });
    for (let tries = 0; tries < 20 && !(await this.editor.isVisible()); tries++) {
      await board.dblclick({ position: NOTE });
      await pause(200);
    }
    await super.enter();
  }

  protected override async goOn(): Promise<void> {
    await this.enter();
    const last = this.line.split(' ').slice(-2).join(' ');
    // The beginning of "a56" in a new line isn't the "a5" of an earlier one.
    const found = last.includes(' ') ? last : `^${last}`;
    const goThere = () =>
      this.editor.evaluate((field: HTMLTextAreaElement, words) => {
        const there = new RegExp(`${words}(?=\\s|$)`, 'm').exec(field.value);
        const place = there ? there.index + there[0].length : field.value.length;
        // All of it is selected at first.
        field.setSelectionRange(place, place);
        return there !== null;
      }, found);
    for (let waited = 0; waited < 20_000 && !(await goThere()); waited += 200) await pause(200);
  }

  /** Moves the note to and fro, for whoever is writing in it. */
  protected override arrange = (): Promise<void> => this.reshape();
  protected override drag = (): Promise<void> => this.reshape();
  protected override shapeOfColleague = async () => '';

  protected override async reshape(): Promise<void> {
    await this.page.keyboard.press('Escape');
    for (const key of Array(4).fill(['ArrowRight', 'ArrowLeft']).flat()) {
      await this.page.keyboard.press(key);
    }
  }

  override async words(): Promise<string[]> {
    return (await this.editor.inputValue()).split(/\s+/).filter(Boolean);
  }
}

/**
 * A program that reads the whole text, takes a while, and writes it back with one word more, as long as people
 * type. Answers how many it wrote.
 */
async function writeFromOutside(text: WrittenText, letter: string, typing: Promise<unknown>) {
  let isOver = false;
  const stop = () => {
    isOver = true;
  };
  typing.then(stop, stop);
  let words = 0;
  while (!isOver) {
    // A server that is away answers later.
    const isThere = await addWord(text, letter, words + 1).catch(() => false);
    if (isThere) words += 1;
    await pause(1_500);
  }
  return words;
}

/** Answers whether it stands there: a write may have arrived without an answer. */
async function addWord(text: WrittenText, letter: string, number: number): Promise<boolean> {
  const [last, next] = [`${letter}${number - 1}`, `${letter}${number}`];
  const { content, hash } = await text.read();
  await pause(400);
  const blocks = parsearBloques(content);
  if (!blocks) return text.write(content.replace(last, `${last} ${next}`), hash);
  const lineWith = (word: string) =>
    blocks.findLast((block: Bloque) => textoDeBloque(block).split(' ').includes(word));
  if (lineWith(next)) return true;
  const line = lineWith(last);
  // Where people edit together, it may still be on its way into what they have.
  if (!line) return false;
  const words = [{ type: 'text', text: `${textoDeBloque(line)} ${next}`, styles: {} }];
  const longer = blocks.map((block) => (block === line ? { ...line, content: words } : block));
  return text.write(JSON.stringify(longer), hash);
}

interface Writing {
  url: string;
  text: WrittenText;
  /** How many each of them types. */
  words: number;
  /** What breaks for each of them. */
  troubles: readonly Partial<Record<number, Trouble>>[];
}

/**
 * Three people write in a text, the first of them in two tabs, and a program does, too. Then all load their pages
 * anew: answers what is wrong there with the words, and how many there are.
 */
export async function writeTogether(
  people: readonly BrowserContext[],
  { url, text, words, troubles }: Writing,
): Promise<{ faults: string[]; total: number }> {
  const tabs = [...people.slice(0, 1), ...people];
  const writers = tabs.map(
    (context, index) =>
      new (text.isNote ? NoteWriter : Writer)(
        WRITERS.charAt(index),
        context,
        url,
        text,
        tabs[(index + 2) % tabs.length],
      ),
  );
  await Promise.all(writers.map((writer) => writer.open()));
  const typing = Promise.all(
    writers.map((writer, index) => writer.write(1, words, troubles[index])),
  );
  const [outside] = await Promise.all([writeFromOutside(text, PROGRAM, typing), typing]);

  const total = words * writers.length + outside;
  for (const writer of writers) {
    await writer.reload();
    const faults = async () => {
      const shown = await writer.words();
      const ofPeople = writers.flatMap(({ letter }) => faultsIn(shown, letter, words));
      return [...ofPeople, ...faultsIn(shown, PROGRAM, outside)];
    };
    let left = await faults();
    // What an earlier page left may take a moment.
    for (let waited = 0; left.length > 0 && waited < 30; waited++) {
      await pause(1_000);
      left = await faults();
    }
    if (left.length > 0) return { faults: left, total };
  }
  return { faults: [], total };
}

/** Those that are gone, stand there twice or out of order. */
function faultsIn(words: readonly string[], letter: string, to: number): string[] {
  const wanted = Array.from({ length: to + 1 }, (_, number) => `${letter}${number}`);
  const isWanted = (word: string) => wanted.includes(word);
  // Whatever is no word at all is a piece of somebody's.
  const own = words.filter((word) => word.startsWith(letter) || !/^[a-z]\d+$/.test(word));
  const inOrder = own.filter(isWanted).toSorted(byNumber);
  return [
    ...wanted.filter((word) => !own.includes(word)).map((word) => `${word} is gone`),
    ...own
      .filter((word, index) => !isWanted(word) || own.indexOf(word) < index)
      .map((word) => `"${word}" is too much`),
    ...(own.filter(isWanted).join() === inOrder.join()
      ? []
      : [`${letter} is out of order: ${own.join(' ')}`]),
  ];
}

const byNumber = (one: string, other: string) => Number(one.slice(1)) - Number(other.slice(1));
