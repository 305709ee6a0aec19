import { leerReferencia } from '../../records/digest';
import type { Grafico } from '../../records/report';

/** A digest for elsewhere: what leads to places within the application stays as words. */
export function digestToMarkdown(content: string, graficos: readonly Grafico[] = []): string {
  const text = content.replace(
    /\[([^\]]*)\]\(([^)\s]*)\)/g,
    (link, words: string, target: string) => (leerReferencia(target) ? words : link),
  );
  const { figuras, otros } = enSuLugar(graficos);
  return [...figuras.map(listaDe), text, ...otros.map(listaDe)].join('\n\n');
}

/** Headline figures come before the text, the other charts after it. */
export const enSuLugar = (graficos: readonly Grafico[]) => ({
  figuras: graficos.filter(({ tipo }) => tipo === 'kpis'),
  otros: graficos.filter(({ tipo }) => tipo !== 'kpis'),
});

const listaDe = ({ titulo, datos }: Grafico): string =>
  [
    ...(titulo ? [`## ${titulo}`] : []),
    ...datos.map(({ nombre, valor }) => `- ${nombre}: ${valor}`),
  ].join('\n');

export const markdownToPlainText = (markdown: string): string =>
  markdown
    .replace(/^#{1,6}\s+/gm, '')
    .replace(/\*\*(.+?)\*\*/g, '$1')
    .replace(/\*(.+?)\*/g, '$1')
    .replace(/\[([^\]]*)\]\([^)]*\)/g, '$1')
    .replace(/`(.+?)`/g, '$1')
    .replace(/^[-*+]\s+/gm, '• ')
    .trim();

/** The pieces of a line that mean something by themselves. */
export type Marca = 'date' | 'check' | 'arrow' | 'green' | 'yellow' | 'red';

const MARCAS: readonly [Marca, RegExp][] = [
  [
    'date',
    /(?<![\d/])\d{1,2}\/\d{1,2}(?:\/\d{2,4})?(?![\d/])|\b\d{4}-\d{2}-\d{2}\b|(?<=[→·] )(?:Jan|Feb|Mar|Apr|May|Jun|Jul|Aug|Sep|Oct|Nov|Dec) \d{1,2}\b/,
  ],
  ['check', /[✓✔✅]/u],
  ['arrow', /→/],
  ['green', /🟢/u],
  ['yellow', /🟡/u],
  ['red', /🔴/u],
];
const ALL = new RegExp(MARCAS.map(([name, { source }]) => `(?<${name}>${source})`).join('|'), 'gu');

export interface Trozo {
  text: string;
  marca?: Marca;
}

export function trozosDe(text: string): Trozo[] {
  const pieces: Trozo[] = [];
  let read = 0;
  for (const { 0: found, index, groups = {} } of text.matchAll(ALL)) {
    if (index > read) pieces.push({ text: text.slice(read, index) });
    read = index + found.length;
    const marca = MARCAS.find(([name]) => groups[name] !== undefined)?.[0];
    pieces.push({ text: found, marca });
  }
  if (read < text.length) pieces.push({ text: text.slice(read) });
  return pieces;
}
