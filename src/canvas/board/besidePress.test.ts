// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { mergeElements } from '../../records/mergeScenes';
import type { ExcalidrawElement } from '../scene/types';
import { besidePress, placeWords } from './besidePress';

const element = (id: string, more = {}) =>
  ({
    ...{ id, type: 'rectangle', x: 0, y: 0, width: 100, height: 100 },
    ...{ version: 1, versionNonce: 1, frameId: null, isDeleted: false, ...more },
  }) as unknown as ExcalidrawElement;

/** Somebody drags what is selected, as the component does. */
class Drag {
  readonly press;
  constructor(
    private readonly selected: string,
    public elements: readonly ExcalidrawElement[],
  ) {
    const beginning = new Map(elements.map((one) => [one.id, { ...one }]));
    this.press = { beginning, isOver: false };
  }

  to(x: number) {
    const goesAlong = ({ id, frameId, containerId }: Record<string, unknown>): boolean =>
      id === this.selected ||
      frameId === this.selected ||
      this.elements.some((one) => one.id === containerId && goesAlong(one as never));
    this.elements = this.elements.map((one) => {
      if (!goesAlong(one as never)) return one;
      const from = this.press.beginning.get(one.id) ?? one;
      return { ...one, x: from.x + x, version: one.version + 1, versionNonce: Math.random() };
    });
  }

  hear(...received: ExcalidrawElement[]) {
    const selected = { [this.selected]: true as const };
    const news = besidePress(this.press, received, this.elements, selected);
    const merged = mergeElements(this.elements, news);
    this.elements = placeWords(this.press, received, merged);
  }

  get(id: string) {
    return this.elements.find((one) => one.id === id);
  }
}

it('brings first words into a shape that is on its way, which knows them and has their room', () => {
  const drag = new Drag('box', [element('box')]);
  for (const x of [10, 20, 30, 40]) drag.to(x);
  const bound = { height: 160, boundElements: [{ id: 'words', type: 'text' }], x: 10, version: 3 };
  const words = element('words', {
    ...{ type: 'text', containerId: 'box', textAlign: 'center', verticalAlign: 'middle' },
    ...{ x: 35, y: 70, width: 50, height: 20 },
  });
  drag.hear(element('box', bound), words);
  for (const x of [300, 400]) drag.to(x);
  expect(drag.get('box')).toMatchObject({ ...bound, x: 400, version: expect.any(Number) });
  expect(drag.get('words')).toMatchObject({ x: 425, y: 70 });
  // Where it was written, nobody had heard of the last steps yet.
  drag.press.isOver = true;
  drag.hear({ ...words, version: 90 });
  expect(drag.get('words')).toMatchObject({ x: 425, y: 70 });
});

it('takes along what is drawn in a frame, up to its last line', () => {
  const drag = new Drag('frame', [element('frame', { width: 900 })]);
  const stroke = (width: number, version: number) =>
    element('stroke', { type: 'freedraw', frameId: 'frame', x: 200 - width, width, version });
  drag.to(50);
  drag.hear(stroke(10, 1));
  for (const x of [60, 70, 80, 90]) drag.to(x);
  drag.hear(stroke(60, 3));
  drag.to(100);
  expect(drag.get('stroke')).toMatchObject({ x: 150, width: 60 });
  drag.hear(stroke(80, 4));
  expect(drag.get('stroke')).toMatchObject({ x: 120, width: 80 });
  // What is said again changes nothing.
  const { elements } = drag;
  drag.hear(stroke(60, 3), element('frame', { width: 900 }));
  expect(drag.elements).toEqual(elements);
});

it('leaves to others what they go on drawing and nobody has touched here', () => {
  const drag = new Drag('box', [element('box'), element('theirs', { width: 10 })]);
  drag.to(10);
  for (const version of [2, 3, 4]) drag.hear(element('theirs', { version, width: version * 10 }));
  expect(drag.get('theirs')).toMatchObject({ version: 4, width: 40 });
});

it('ends with the same board for everybody, whoever dragged what, and says no more then', () => {
  for (let round = 0; round < 50; round++) {
    const start = [element('frame', { width: 900 }), element('box'), element('other')];
    const pages = ['frame', 'box', 'box'].map((id) => ({ drag: new Drag(id, start), told: start }));
    type Page = (typeof pages)[0];
    const underWay: { to: Page; news: ExcalidrawElement[] }[] = [];
    const say = (page: Page) => {
      const news = page.drag.elements.filter((one) => !page.told.includes(one));
      page.told = [...page.drag.elements];
      if (news.length === 0) return;
      for (const to of pages) if (to !== page) underWay.push({ to, news });
    };
    const hear = () => {
      const [{ to, news } = { to: undefined, news: [] }] = underWay.splice(0, 1);
      if (!to) return;
      to.drag.hear(...news);
      to.told = [...to.told, ...news];
      say(to);
    };
    for (let step = 1; step < 30; step++) {
      const page = pages[Math.floor(Math.random() * 3)];
      page?.drag.to(step * 10);
      if (page) say(page);
      while (Math.random() < 0.6) hear();
    }
    for (const { drag } of pages) drag.press.isOver = true;
    let messages = 0;
    while (underWay.length > 0 && messages++ < 1000) hear();
    expect(messages).toBeLessThan(1000);
    const places = pages.map(({ drag }) => drag.elements.map(({ id, x, y }) => [id, x, y]));
    expect(places).toEqual(places.map(() => places[0]));
  }
});
