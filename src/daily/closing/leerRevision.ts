import { getKnowledge, getWorkspaceRelations } from '../../backend/calls/atlas';
import { getHiddenOfDay } from '../../backend/calls/days';
import { getLineStates, getProvisionalLines, syncNoteLines } from '../../backend/calls/noteLines';
import type { Token } from '../../backend/calls/request';
import { getWorkspace } from '../../backend/calls/workspaces';
import { getIgnoredMarks } from '../../backend/ignoredMarks';
import { readNote } from '../../records/lines/findings';
import { knownNamesOf } from '../../records/lines/names';
import { textoDeRenglones } from '../../records/lines/noteText';
import { MOST_LINES, provisionalLineOf } from '../../records/provisional';
import { leerRespuestas } from '../names/answers';
import { indexAtlas } from '../names/atlasIndex';
import { resolveNames } from '../names/matchNames';
import { type Revision, revisionDelDia } from './revision';

/** Trying again would not help. */
export class DemasiadasTareas extends Error {}

interface DiaPorCerrar {
  workspaceId: string;
  date: string;
  content: string;
}

/** What closing a day would save: out of its text, and what was done to its lines, wherever that was. */
export async function leerRevision(
  { workspaceId, date, content }: DiaPorCerrar,
  token?: Token,
): Promise<Revision> {
  const [{ settings }, entities, relations, hidden] = await Promise.all([
    getWorkspace(workspaceId, token),
    getKnowledge(workspaceId, null, token),
    // Without them nothing is wrong, only less complete.
    getWorkspaceRelations(workspaceId, token).catch(() => []),
    getHiddenOfDay(workspaceId, date, token),
  ]);
  const text = textoDeRenglones(content);
  const findings = readNote({
    text,
    date: { day: date, isMonthFirst: settings.month_first === true },
    known: knownNamesOf(entities),
  });
  if (findings.tasks.length > MOST_LINES) throw new DemasiadasTareas();
  // The server may have read its lines before somebody came to the atlas, or ticked one off.
  await syncNoteLines(workspaceId, date, findings.tasks.map(provisionalLineOf), token);
  const [provisionales, estados] = await Promise.all([
    getProvisionalLines(workspaceId, token),
    getLineStates(workspaceId, [date], token),
  ]);
  const respuestas = leerRespuestas(workspaceId, date);
  const { resolved } = resolveNames({
    detected: findings.entities,
    atlas: entities,
    noteText: text,
    respuestas,
    salteadas: new Set<string>(),
  });
  const conocidos = new Map(resolved);
  for (const [rawName, answer] of respuestas) {
    if (answer === 'skipped') continue;
    const meant = entities.find((each) => each.canonical_name === answer.canonical_name);
    if (meant) conocidos.set(rawName, meant);
  }
  return revisionDelDia({
    findings,
    conocidos,
    atlas: indexAtlas(entities, relations ?? []),
    provisionales: provisionales.filter((line) => line.date === date),
    estados: estados[date] ?? {},
    ocultos: new Set([...getIgnoredMarks(workspaceId, date), ...(hidden ?? [])]),
  });
}
