import { diaEscrito } from '../../../src/records/days';
import { escaparHtml } from '../../../src/records/html';
import { classifyNote } from '../../../src/records/lines/classify';
import { textoPlano } from '../../../src/records/lines/noteText';
import { aplanarBloques, parsearBloques, textoDeBloque } from '../../../src/records/richContent';
import { languageOf } from '../../recaps/language';
import { shownText } from '../../recaps/shownText';
import { contentAsHtml, referenceAsHtml } from '../asHtml';
import type { ChildDocument, FiledRecap, Surroundings } from './surroundings';

/** The kinds of document that need no understanding. */
export const RULES = {
  outline,
  unify,
  actions,
} satisfies Record<string, (around: Surroundings) => string>;

/** What lies inside, with its headings, each name leading to its document. */
function outline({ documents, recaps, canvases }: Surroundings): string {
  const list = (items: readonly string[]) => (items.length > 0 ? `<ul>${items.join('')}</ul>` : '');
  const itemsFrom = (from: number, depth: number): string[] => {
    const items: string[] = [];
    for (let at = from; at < documents.length; at += 1) {
      const document = documents[at];
      if (!document || document.depth < depth) break;
      if (document.depth > depth) continue;
      const headings = headingsOf(contentAsHtml(document.content)).map(
        (text) => `<li>${escaparHtml(text)}</li>`,
      );
      const inside = list([...headings, ...itemsFrom(at + 1, depth + 1)]);
      items.push(`<li>${named(document)}${inside}</li>`);
    }
    return items;
  };
  const section = (title: string, names: readonly string[]) =>
    names.length > 0 ? `<h2>${title}</h2>${list(names.map((name) => `<li>${name}</li>`))}` : '';
  return [
    list(itemsFrom(0, 1)),
    section('Recaps', recaps.map(dated)),
    section(
      'Canvas',
      canvases.map(({ id, name }) => referenceAsHtml('canvas', id, name || 'Canvas')),
    ),
  ].join('');
}

/** Every document below the other, word for word, its headings one step lower than its name. */
function unify({ documents, recaps }: Surroundings): string {
  const texts = documents.map(
    ({ name, depth, content }) =>
      `<h${level(depth)}>${escaparHtml(name)}</h${level(depth)}>${lowered(contentAsHtml(content), depth)}`,
  );
  const told = recaps.map(
    (recap) =>
      `<h1>${escaparHtml(recap.name || 'Recap')} · ${dayOf(recap)}</h1>${lowered(contentAsHtml(shownText(recap)), 1)}`,
  );
  return [...texts, ...told].join('');
}

/** What there is to do in the documents and recaps, to be ticked off. */
function actions({ documents, recaps }: Surroundings): string {
  const section = (title: string, tasks: readonly string[]) =>
    tasks.length > 0 ? `<h2>${title}</h2><ul>${[...new Set(tasks)].map(box).join('')}</ul>` : '';
  return [
    ...documents.map((document) => section(named(document), tasksIn(document.content))),
    ...recaps.map((recap) => section(dated(recap), recap.actions)),
  ].join('');
}

const box = (text: string) => `<li><input type="checkbox"><p>${escaparHtml(text)}</p></li>`;

/** Boxes that nobody has ticked, and lines that read like something to do. */
function tasksIn(content: string): string[] {
  const blocks = parsearBloques(content) ?? [];
  const boxes = aplanarBloques(blocks)
    .map(({ block }) => block)
    .filter(({ type }) => type === 'checkListItem');
  const ticked = new Set(boxes.filter(({ props }) => props?.checked).map(textoDeBloque));
  const open = boxes.map(textoDeBloque);
  // A document has no day: dates such as "mañana" aren't read.
  const { sentences } = classifyNote({
    text: textoPlano(content),
    date: '2000-01-01',
    known: { people: [], orgs: [], projects: [] },
  });
  const tasks = sentences.filter(({ cls }) => cls === 'T').map(({ text }) => text);
  return [...open, ...tasks].filter((text) => text.trim() && !ticked.has(text));
}

const named = ({ id, name }: ChildDocument) => referenceAsHtml('doc', id, name || 'Documento');
const dated = (recap: FiledRecap) =>
  `${referenceAsHtml('recap', recap.id, recap.name || 'Recap')} · ${dayOf(recap)}`;
const dayOf = (recap: FiledRecap) =>
  diaEscrito(recap.date, languageOf(textoPlano(shownText(recap))), { conAnio: true });
const level = (depth: number) => Math.min(3, Math.max(1, depth));

const lowered = (html: string, by: number) =>
  html.replace(
    /(<\/?h)([1-6])(?=[\s>])/gi,
    (_, tag: string, was: string) => tag + level(Number(was) + by),
  );

const headingsOf = (html: string) =>
  [...html.matchAll(/<h([1-3])\b[^<>]*>((?:(?!<h[1-3]\b).)*?)<\/h\1>/gis)]
    .map(([, , inside = '']) => textoPlano(inside).trim())
    .filter(Boolean);
