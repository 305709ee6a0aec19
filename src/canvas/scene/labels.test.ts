import { expect, it } from 'vitest';
import { mergeElements } from '../../records/mergeScenes';
import { LabelsOfBoard } from './labels';
import type { ExcalidrawElement } from './types';

const first = {
  id: 'a',
  type: 'text',
  version: 1,
  versionNonce: 1,
  originalText: 'lunes',
  text: 'lunes',
  x: 0,
};

/** A page on which somebody changes one text, and hears of it as it was elsewhere. */
class Page {
  private readonly labels = new LabelsOfBoard();
  text = { ...first };
  constructor() {
    this.labels.take(this.text as never);
  }
  change(values: Partial<typeof first>) {
    const { version } = this.text;
    this.text = { ...this.text, ...values, version: version + 1, versionNonce: Math.random() };
    this.labels.read(this.text as never);
    return { ...this.text };
  }
  hear(text: typeof first) {
    [this.text] = mergeElements([this.text], [text]) as [typeof first];
    this.labels.take(this.text as unknown as ExcalidrawElement);
  }
}

it.each([
  { what: 'after the own ones', steps: ['lunes y martes', '>lunes y martes, pintura'] },
  { what: 'among them', steps: ['lunes y', '>lunes y, pintura', 'lunes y martes, pintura'] },
  {
    what: 'before them',
    steps: ['>lunes, pintura', 'lunes y martes, pintura'],
    from: 'lunes, pintura',
  },
])('knows what a text says without own words, but with those that others wrote $what', (deed) => {
  const labels = new LabelsOfBoard();
  labels.take(first as never);
  for (const step of deed.steps) {
    const words = step.replace('>', '');
    const element = { ...first, originalText: words } as never;
    if (step === words) labels.read(element);
    else labels.take(element);
  }
  expect(labels.withOthers('a', deed.from ?? 'lunes')).toBe('lunes, pintura');
});

it('unites what several people write in one text and who moves it, in whatever order they hear of it', () => {
  for (let round = 0; round < 30; round++) {
    const pages = [new Page(), new Page(), new Page()];
    // Somebody moves it before they have heard of any word.
    const mover = new Page();
    for (let step = 0; step < 40; step++) mover.change({ x: step });
    const moved = mover.change({ x: 99 });
    const said: [Page, typeof first][] = [];
    const words = pages.flatMap((page, at) =>
      Array.from({ length: 5 }, (_, step) => ({ page, word: ` ${at}.${step}` })),
    );
    while (words.length + said.length > 0) {
      const [page, text] = said.splice(Math.floor(Math.random() * said.length), 1)[0] ?? [];
      if (page && text && Math.random() < 0.7) page.hear(text);
      else if (page && text) said.push([page, text]);
      if (words.length === 0 || Math.random() < 0.6) continue;
      const { page: own, word } = words.shift() as (typeof words)[0];
      const { originalText, x } = own.text;
      const changes = [{ x: x + 1 }, { originalText: originalText + word, text: '' }];
      for (const change of changes) {
        const changed = own.change(change);
        for (const other of pages) if (other !== own) said.push([other, changed]);
      }
    }
    for (const page of pages) page.hear(moved);
    const [one, ...others] = pages.map(({ text }) => text);
    for (const other of others) expect(other.originalText).toBe(one?.originalText);
    expect(one?.originalText.split(' ').sort()).toHaveLength(16);
  }
});
