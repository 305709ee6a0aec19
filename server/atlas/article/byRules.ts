import { diaEscrito } from '../../../src/records/days';
import { nameFinder } from '../../../src/records/lines/names';
import { tellingOf } from '../../recaps/telling';
import type { ArticleMaterial, Source } from './material';

const TEXTS = {
  es: {
    made: 'Armada sin modelo de lenguaje: son frases de tus recaps, documentos y notas, tal como están.',
    told: 'Para saber',
    decisions: 'Decisiones',
    said: 'Lo último que se dijo',
    documents: 'Documentos',
    company: 'Aparece junto a',
    note: 'Nota del día',
  },
  en: {
    made: 'Made without a language model: these are sentences of your recaps, documents and notes, as they stand.',
    told: 'Good to know',
    decisions: 'Decisions',
    said: 'The latest that was said',
    documents: 'Documents',
    company: 'Appears with',
    note: 'Daily note',
  },
};

/** Sentences of one source, and of all. */
const FROM_ONE = 3;
const IN_ALL = 25;

/** Dated facts, each with its source. */
export function articleByRules(material: ArticleMaterial): string {
  const { sources, decisions, contributions, company, written } = material;
  const texts = TEXTS[written];
  const write = linked(material);
  const dayIn = (date: string) => diaEscrito(date, written, { conAnio: true });
  const telling = tellingOf(sources.flatMap(({ sentences }) => sentences));
  const best = ({ sentences }: Source) => {
    const chosen = [...new Set(sentences)].sort((a, b) => telling(b) - telling(a));
    return sentences.filter((text) => chosen.indexOf(text) < FROM_ONE).slice(0, FROM_ONE);
  };
  const section = (title: string, lines: readonly string[]) =>
    lines.length > 0 ? ['', `## ${title}`, ...lines] : [];

  const said = sources
    .filter(({ source_type }) => source_type !== 'document')
    .flatMap((source) =>
      best(source).map((text) => `- ${dayIn(source.date)}: ${write(text)} [${source.n}]`),
    );
  const documents = sources
    .filter(({ source_type }) => source_type === 'document')
    .map((source) => {
      const [text = ''] = best(source);
      return `- **${plain(source.title)}**${text ? `: ${write(text)}` : ''} [${source.n}]`;
    });
  return [
    `*${texts.made}*`,
    ...section(
      texts.told,
      contributions.map(({ texto }) => `- ${write(texto)}`),
    ),
    ...section(
      texts.decisions,
      decisions.map(
        ({ title, date, n }) => `- ${dayIn(date)}: ${write(title)}${n ? ` [${n}]` : ''}`,
      ),
    ),
    ...section(texts.said, said.slice(0, IN_ALL)),
    ...section(texts.documents, documents),
    ...section(
      texts.company,
      company.length > 0 ? [company.map((name) => `[[${name}]]`).join(', ')] : [],
    ),
  ].join('\n');
}

/** Marks of the article's own that somebody's words hold by chance. */
const plain = (text: string) => text.replace(/[[\]*`]/g, '').trim();

/** Turns the other names of the atlas in a sentence into links, where they are written in full. */
function linked({ entity, atlas }: ArticleMaterial): (text: string) => string {
  const find = nameFinder(atlas.names);
  return (text) => {
    let written = plain(text);
    for (const { at, end } of find(written).reverse()) {
      const name = written.slice(at, end);
      const found = atlas.of(name);
      if (!found || found.id === entity.id || found.canonical_name !== name) continue;
      written = `${written.slice(0, at)}[[${name}]]${written.slice(end)}`;
    }
    return written;
  };
}
