/*
 * Tries `mergeContents` on many made-up histories, where the mark of success is that every word is
 * found exactly once. In one test two `Writer`s share a server object and take turns at random,
 * merging when a save meets a newer text and again when an answer meets newer typing. In the other
 * an `Arranger` makes two versions of one base, which are merged in a single go. All chance comes
 * from `dice`, so the seed in a failure message is enough to repeat that run.
 */
import { expect, test } from 'vitest';
import { mergeContents } from './mergeContents';
import {
  aplanarBloques,
  type Bloque,
  parrafoDeTexto,
  parsearBloques,
  textoDeBloque,
  textoDeBloques,
} from './richContent';

/** Numbers that look random, and are the same ones in each run. */
function dice(seed: number) {
  let state = seed;
  return () => {
    // The state stays below 2^31, so the result is at least 0 and below 1: seed 1 gives
    // 1,103,527,590 and thus about 0.514. Large products are rounded, but in the same way each
    // time.
    state = (state * 1_103_515_245 + 12_345) % 2_147_483_648;
    return state / 2_147_483_648;
  };
}

/** Somebody with a text open: types, saves, and goes on typing while the answer is on its way. */
class Writer {
  words = 0;
  private latest: string;
  private confirmed: string;
  private sent = '';
  /** What is on its way to the server, and the text that it grew from. */
  private request: { content: string; base: string } | null = null;
  /**
   * Stored by the server, but not yet taken in by this writer, who may type on meanwhile.
   */
  private answer: string | null = null;

  constructor(
    private readonly name: string,
    private readonly server: { content: string },
    private readonly roll: () => number,
  ) {
    this.latest = this.confirmed = server.content;
  }

  step() {
    const { server, roll } = this;
    if (this.answer !== null) {
      if (roll() < 0.5) return this.type();
      const stored = this.answer;
      // If nothing was typed since the save, the stored text can be taken as it is. Otherwise
      // `sent` is the common ancestor: what differs from it in `latest` is new typing, and what
      // differs in `stored` came from the other writer.
      this.latest =
        this.latest === this.sent ? stored : mergeContents(this.latest, this.sent, stored);
      this.confirmed = stored;
      this.answer = null;
    } else if (this.request) {
      if (roll() < 0.5) return this.type();
      const { content, base } = this.request;
      // A save goes through only while the server still holds the text it grew from. If not, it is
      // merged and waits for a later step, in which the other writer may have been faster again.
      if (server.content === base) {
        this.answer = server.content = content;
        this.request = null;
      } else {
        const united = mergeContents(content, base, server.content);
        this.request = { content: united, base: server.content };
      }
    } else if (this.latest !== this.confirmed && roll() < 0.4) {
      // `sent` stays as typed even when the request is merged with the server's text later; the
      // merge on answering needs it as the ancestor of `latest`.
      this.sent = this.latest;
      this.request = { content: this.latest, base: this.confirmed };
    } else this.type();
  }

  /** A word more in the own line, in the first one, or in a new one below. */
  private type() {
    // Ten words keep the numbers to one digit, which the pattern in the last test relies on. Later
    // calls do nothing, so the remaining steps go into saving.
    if (this.words === 10) return;
    const blocks = (parsearBloques(this.latest) ?? []).map((block) => ({
      id: this.id(),
      ...block,
    }));
    // Without an own line this is -1; then `line` is undefined and the word goes into a new block
    // at the top.
    const own = blocks.findLastIndex((block) => textoDeBloque(block).startsWith(this.name));
    const last = this.roll() < 0.3 ? 0 : own;
    const word = `${this.name}${this.words++}.`;
    const line = blocks[last];
    const isNew = !line || this.roll() < 0.3;
    const text = isNew ? word : `${textoDeBloque(line)} ${word}`;
    const written: Bloque & { id: string } = {
      id: isNew ? this.id() : line.id,
      ...parrafoDeTexto(text),
    };
    blocks.splice(isNew ? last + 1 : last, isNew ? 0 : 1, written);
    this.latest = JSON.stringify(blocks);
  }

  private id = () => `${this.name}-${this.roll()}`;
}

interface Written extends Bloque {
  id: string;
  children: Written[];
}

/** Changes a text as people do who arrange what others write. Each word is another number. */
class Arranger {
  private last = 0;

  constructor(private readonly roll: () => number) {}

  begin = (): Written[] =>
    Array.from({ length: 2 + this.any(4) }, () => this.line(`${this.word()} ${this.word()}`));

  /**
   * Works on a deep copy, since both versions have to grow from the same untouched base. One to
   * three changes are made.
   */
  change(text: readonly Written[]): Written[] {
    const blocks: Written[] = structuredClone([...text]);
    for (let left = 1 + this.any(3); left > 0; left--) this.changeLine(blocks);
    return blocks;
  }

  private any = (count: number) => Math.floor(this.roll() * count);
  private word = () => `<${this.last++}>`;
  private line = (text: string): Written => ({
    ...parrafoDeTexto(text),
    id: `line ${this.last++}`,
    children: [],
  });

  private changeLine(blocks: Written[]) {
    // Collected anew for each change, as the one before may have moved, added or removed lines.
    const lines = aplanarBloques(blocks) as { block: Written; container: Written[] }[];
    const at = this.any(lines.length);
    const { block, container } = lines[at] as (typeof lines)[number];
    const place = container.indexOf(block);
    const words = textoDeBloque(block).split(' ').filter(Boolean);
    const write = (line: Written, text: string) =>
      Object.assign(line, { content: parrafoDeTexto(text).content });
    // May also be 0 or the number of words, so parting a line can leave either half empty.
    const border = this.any(words.length + 1);
    // None of these deeds deletes a word. The test counts on that when it expects the words of all
    // versions in the merged text.
    const deeds = [
      () => write(block, words.toSpliced(border, 0, this.word()).join(' ')),
      () => container.splice(place + 1, 0, this.line(this.word())),
      function part(this: Arranger) {
        write(block, words.slice(0, border).join(' '));
        container.splice(place + 1, 0, this.line(words.slice(border).join(' ')));
      },
      function join() {
        const above = lines[at - 1]?.block;
        if (!above) return;
        write(above, `${textoDeBloque(above)} ${words.join(' ')}`.trim());
        // The joined line goes, but its children take its place; otherwise their words would be
        // lost.
        container.splice(place, 1, ...block.children);
      },
      function indent() {
        const above = container[place - 1];
        if (above) above.children.push(...container.splice(place, 1));
      },
      () => Object.assign(block, { type: this.any(2) ? 'heading' : 'bulletListItem' }),
    ];
    // Those written with `function` have a `this` of their own, and `part` needs the arranger
    // there.
    deeds[this.any(deeds.length)]?.call(this);
  }
}

test('two who write, and part, join and indent each other’s lines, leave every word there once', () => {
  for (let seed = 1; seed <= 2_000; seed++) {
    const arranger = new Arranger(dice(seed));
    const base = arranger.begin();
    // One arranger makes both versions, so its counter never gives the two the same new word.
    const versions = [arranger.change(base), base, arranger.change(base)];
    const [mine = '', before = '', theirs = ''] = versions.map((text) => JSON.stringify(text));
    const wordsIn = (text: string) => textoDeBloques(text).match(/<\d+>/g) ?? [];
    const all = new Set([mine, before, theirs].flatMap(wordsIn));
    const merged = mergeContents(mine, before, theirs);
    // Sorted lists are compared rather than sets, so a word that was doubled fails just like one
    // that was lost.
    expect(wordsIn(merged).sort(), `seed ${seed}: ${merged}`).toEqual([...all].sort());
  }
});

test('whatever is saved and answered first, every word of two who write at once is there once', () => {
  for (let seed = 1; seed <= 150; seed++) {
    const roll = dice(seed);
    const server = { content: JSON.stringify(['A', 'B'].map(parrafoDeTexto)) };
    const writers = ['A', 'B'].map((name) => new Writer(name, server, roll));
    // Far more turns than the twenty words need, which leaves both writers time to get their last
    // text stored.
    for (let step = 0; step < 400; step++) writers[roll() < 0.5 ? 0 : 1]?.step();
    const text = (parsearBloques(server.content) ?? []).map(textoDeBloque).join(' ');
    const found = text.match(/[AB]\d\./g)?.sort();
    const all = ['A', 'B'].flatMap((name) => Array.from({ length: 10 }, (_, n) => `${name}${n}.`));
    expect(found, `seed ${seed}: ${text}`).toEqual(all);
  }
});
