import { getKnowledge, getWorkspaceRelations } from '../../backend/calls/atlas';
import { getHiddenOfDay } from '../../backend/calls/days';
import { getLineStates, getProvisionalLines } from '../../backend/calls/noteLines';
import type { Token } from '../../backend/calls/request';
import { getIgnoredMarks } from '../../backend/ignoredMarks';
import { readNote } from '../../records/lines/findings';
import { knownNamesOf } from '../../records/lines/names';
import { textoPlano } from '../../records/lines/noteText';
import { indexAtlas } from '../names/atlasIndex';
import { resolveNames } from '../names/matchNames';
import { type Revision, revisionDelDia } from './revision';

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
  const [entities, relations, provisionales, estados, hidden] = await Promise.all([
    getKnowledge(workspaceId, null, token),
    // Without them nothing is wrong, only less complete.
    getWorkspaceRelations(workspaceId, token).catch(() => []),
    getProvisionalLines(workspaceId, token),
    getLineStates(workspaceId, [date], token),
    getHiddenOfDay(workspaceId, date, token),
  ]);
  const text = textoPlano(content);
  const findings = readNote({ text, date, known: knownNamesOf(entities) });
  const { resolved: conocidos } = resolveNames({
    ...{ detected: findings.entities, atlas: entities, noteText: text },
    ...{ respuestas: new Map(), salteadas: new Set<string>() },
  });
  return revisionDelDia({
    ...{ findings, conocidos },
    atlas: indexAtlas(entities, relations ?? []),
    provisionales: provisionales.filter((line) => line.date === date),
    estados: estados[date] ?? {},
    ocultos: new Set([...getIgnoredMarks(workspaceId, date), ...(hidden ?? [])]),
  });
}
