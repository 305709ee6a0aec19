import { addDays } from '../../src/records/days';
import { DIAS_DE_DIGEST, type TipoDeDigest } from '../../src/records/digest';
import type { WorkspaceSettings } from '../../src/records/workspace';
import { someReport } from '../ai/bareText';
import { dayTold, FROM_THEIR_DAY, READ_LATER } from '../ai/days';
import { askModel, hasModel, someWords } from '../ai/model';
import { sharing } from '../ai/room';
import { json, sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { digestByRules, type Wanted } from './byRules';
import { chartsOf } from './charts';
import { factsOf, type Range, type Where } from './facts';
import { MARKS } from './lines';
import type { Language } from './texts';

export interface Digest {
  report_id: number;
  content: string;
}

interface Asked extends Where {
  workspaceId: string;
  type: TipoDeDigest;
  range: Range;
  language: Language;
  signal: AbortSignal;
  /** Also where there is a model. */
  isByRules?: boolean;
}

/** The days that a digest covers when it ends on a day. */
export function rangeOf(type: TipoDeDigest, to: string): Range {
  const days = DIAS_DE_DIGEST[type];
  if (days === null) return refuse(400, 'Elegí desde qué día y hasta cuál.');
  return { from: addDays(to, 1 - days), to };
}

/** Writes a digest in the form that the workspace has chosen, and stores it once it is whole. */
export async function writeDigest(services: Services, asked: Asked): Promise<Digest> {
  const { db, settings } = services;
  const { workspaceId, type, range, language, signal } = asked;
  const workspace = await db.one<{
    settings: WorkspaceSettings;
    report_instructions: string | null;
  }>(sql`select settings, report_instructions from workspaces where id = ${workspaceId}`);
  const instructions = workspace.report_instructions?.trim() ?? '';
  const wanted: Wanted = {
    facts: await factsOf(db, workspaceId, range, asked),
    range,
    structure: structureOf(workspace.settings),
    hasInstructions: instructions !== '',
    language,
  };
  // Whoever describes the form may have wished for a sentence.
  const readable = instructions ? someWords : someReport;
  const content =
    hasModel(settings) && !asked.isByRules
      ? readable(await askModel(settings, { ...questionOf(wanted, instructions), signal }))
      : digestByRules(wanted);
  const words = content.split(/\s+/).length;
  const charts = json(chartsOf(wanted.facts, language));
  const { id } = await db.one<{ id: number }>(sql`
    insert into reports (workspace_id, report_type, report_date, content, graficos, word_count)
    values (${workspaceId}, ${type}, ${range.to}, ${content}, ${charts}, ${words}) returning id`);
  return { report_id: id, content };
}

/** The name of a structure that comes with the application, or an own skeleton. */
function structureOf({ report_template_id: id, report_templates: own }: WorkspaceSettings): string {
  const chosen = Array.isArray(own) ? own.find((template) => template?.id === id) : null;
  return chosen?.structure || (id && Object.hasOwn(STYLES, id) ? id : 'narrative');
}

const STYLES: Record<string, string> = {
  narrative: 'Tell what happened in prose, along the days, and what follows from it.',
  executive: 'Headlines, decisions, risks, next steps. To be read in two minutes.',
  by_project: 'A section for each project or client: where it stands and what comes next.',
};

function questionOf(wanted: Wanted, instructions: string) {
  const { structure, language, range, facts } = wanted;
  const recaps = facts.meetings.map(
    ({ date, title, summary }) => `## ${date} ${title}\n${summary}`,
  );
  const notes = facts.notes.map(({ date, text }) => `## ${date}\n${text}`);
  return {
    task: [
      `Write the report on what a team did from ${dayTold(range.from)} to ${dayTold(range.to)}, in Markdown and in ${language === 'es' ? 'Spanish' : 'English'}.`,
      'Begin with a line "# " and a title. Use "## " for sections, and "- " for points where it isn\'t told in prose.',
      'Links such as [name](tarea:7) lead to what they name: keep them as they are, and make none up.',
      STYLES[structure] ??
        `Follow this structure; what stands in brackets says what belongs there:\n${structure}`,
      'Say only what the material says. Leave out what is missing.',
      READ_LATER,
      FROM_THEIR_DAY,
      MARKS,
      ...(instructions ? [`Above all of this: ${instructions}`] : []),
    ].join('\n'),
    material: {
      Facts: [digestByRules({ ...wanted, structure: 'by_project', hasInstructions: false })],
      ...(recaps.length > 0 ? { 'Recaps of the meetings': sharing(recaps, 40_000) } : {}),
      ...(notes.length > 0 ? { 'Daily notes': sharing(notes, 40_000) } : {}),
    },
  };
}
