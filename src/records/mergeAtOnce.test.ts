import { expect, test } from 'vitest';
import { mergeContents } from './mergeContents';
import { type Bloque, parrafoDeTexto, parsearBloques, textoDeBloque } from './richContent';

/** Numbers that look random, and are the same ones in each run. */
function dice(seed: number) {
  let state = seed;
  return () => {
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
      this.latest =
        this.latest === this.sent ? stored : mergeContents(this.latest, this.sent, stored);
      this.confirmed = stored;
      this.answer = null;
    } else if (this.request) {
      if (roll() < 0.5) return this.type();
      const { content, base } = this.request;
      if (server.content === base) {
        this.answer = server.content = content;
        this.request = null;
      } else {
        const united = mergeContents(content, base, server.content);
        this.request = { content: united, base: server.content };
      }
    } else if (this.latest !== this.confirmed && roll() < 0.4) {
      this.sent = this.latest;
      this.request = { content: this.latest, base: this.confirmed };
    } else this.type();
  }

  /** A word more in the own line, in the first one, or in a new one below. */
  private type() {
    if (this.words === 10) return;
    const blocks = (parsearBloques(this.latest) ?? []).map((block) => ({
      id: this.id(),
      ...block,
    }));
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

test('whatever is saved and answered first, every word of two who write at once is there once', () => {
  for (let seed = 1; seed <= 150; seed++) {
    const roll = dice(seed);
    const server = { content: JSON.stringify(['A', 'B'].map(parrafoDeTexto)) };
    const writers = ['A', 'B'].map((name) => new Writer(name, server, roll));
    for (let step = 0; step < 400; step++) writers[roll() < 0.5 ? 0 : 1]?.step();
    const text = (parsearBloques(server.content) ?? []).map(textoDeBloque).join(' ');
    const found = text.match(/[AB]\d\./g)?.sort();
    const all = ['A', 'B'].flatMap((name) => Array.from({ length: 10 }, (_, n) => `${name}${n}.`));
    expect(found, `seed ${seed}: ${text}`).toEqual(all);
  }
});
