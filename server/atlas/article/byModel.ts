import { FROM_THEIR_DAY, READ_LATER } from '../../ai/days';
import { askModel, type ModelSettings } from '../../ai/model';
import { type ArticleMaterial, sourcesText } from './material';

interface Written {
  summary: string;
  body: string;
}

export async function articleByModel(
  settings: ModelSettings,
  { entity, sources, decisions, contributions, company, tasks, written }: ArticleMaterial,
  signal: AbortSignal,
): Promise<Written> {
  const answer = await askModel(settings, {
    signal,
    task: [
      `Write the wiki article of the ${entity.type} that is named first, for the team whose notes you get.`,
      `Write in ${written === 'es' ? 'Spanish' : 'English'}.`,
      'First one or two sentences that say who or what it is and how things stand, without numbers of sources.',
      'Then a line with nothing but ---, and after it the article in Markdown: "## " for sections, "- " for points, no tables.',
      'In the article put after each statement the number of the source that it rests on, as in [3]. Write other names of the list as [[Name]].',
      'Say only what the sources and the contributions say. Where sources contradict each other, the latest holds.',
      READ_LATER,
      FROM_THEIR_DAY,
      'Contributions were written for this article: a correction holds against any older source.',
    ].join('\n'),
    material: {
      'It is about': entity.canonical_name,
      'Names that can be linked': company.join(', '),
      Decisions: decisions.map(({ title, date, n }) => `${date} ${title} [${n ?? '-'}]`).join('\n'),
      Contributions: contributions
        .map(({ tipo, texto, date }) => `${date} (${tipo}) ${texto}`)
        .join('\n'),
      ...(tasks.length > 0 ? { 'Their open tasks': { lines: tasks } } : {}),
      Sources: sourcesText(sources),
    },
  });
  const [first = '', ...rest] = answer.split(/^[ \t]*---+[ \t]*$/m);
  // Who forgets the line has written an article all the same.
  return rest.length > 0
    ? { summary: first.replace(/(?<!\s)\s*\[\d+\]/g, '').trim(), body: rest.join('\n').trim() }
    : { summary: '', body: answer };
}
