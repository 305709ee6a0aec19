import { afterWhatComesFirst } from '../../platform/firstScreen';
import { type DailyNote, emptyDay } from '../../records/dailyNote';
import { isoDay } from '../../records/days';
import { getKnowledge } from '../calls/atlas';
import { getCanvases } from '../calls/canvases';
import { getDailyNote } from '../calls/days';
import { getDocumentsWithAssociations } from '../calls/documents';
import { getAllFiles } from '../calls/files';
import { getMeetings } from '../calls/recaps';
import { getLastReports } from '../calls/reports';
import { getTasks } from '../calls/tasks';
import { getWorkspace } from '../calls/workspaces';
import type { WorkspaceData } from './types';

/** The page waits for these. With as many there may be more, which the sections read when they show them. */
export const FIRST_DOCUMENTS = 500;

interface WorkspaceReading {
  /** Without its files: until these are there they count as unread. */
  data: WorkspaceData;
  /** After some years it is the longest list, and nobody needs it to begin. */
  files: Promise<Partial<Pick<WorkspaceData, 'files' | 'incompleto'>>>;
}

/**
 * Reads what every screen needs of a workspace. Each part may fail alone and is then empty; only
 * when all fail does this, with the first one's error.
 */
export async function readWorkspaceData(id: string, token: string): Promise<WorkspaceReading> {
  const readAt = Date.now();
  const reads = await Promise.allSettled([
    getWorkspace(id, token),
    getDocumentsWithAssociations(id, token, FIRST_DOCUMENTS),
    getKnowledge(id, null, token),
    getTasks(id, { limit: 300 }, token),
    getMeetings(id, { limit: 200, light: true }, token),
    getCanvases(id, token),
    getLastReports(id, token, 100),
    readToday(id, token),
  ]);
  const [settings, listed, knowledge, tasks, meetings, canvases, reports, dailyNote] = reads;
  const documents = answerOf(listed)?.documents ?? [];
  const files = readFiles(id, token, documents.length >= FIRST_DOCUMENTS);
  const failures = reads.filter((read) => read.status === 'rejected');
  const isAllLost = failures.length === reads.length && 'incompleto' in (await files);
  if (isAllLost) throw failures[0]?.reason;

  const data = {
    workspaceId: id,
    settings: answerOf(settings) ?? null,
    documents,
    knowledge: answerOf(knowledge) ?? [],
    tasks: answerOf(tasks)?.data?.tasks?.flat ?? [],
    meetings: answerOf(meetings) ?? [],
    canvases: answerOf(canvases) ?? [],
    reports: answerOf(reports) ?? [],
    dailyNote: answerOf(dailyNote) ?? null,
    incompleto: failures.length > 0,
    readAt,
  };
  return { data, files };
}

/**
 * On a slow line a long list would take from what the person waits for. A short one tells at once whether the workspace
 * is still new.
 */
async function readFiles(id: string, token: string, isLong: boolean): WorkspaceReading['files'] {
  if (isLong) await afterWhatComesFirst();
  try {
    return { files: await getAllFiles(id, token) };
  } catch {
    return { files: [], incompleto: true };
  }
}

async function readToday(id: string, token: string): Promise<DailyNote> {
  const today = isoDay();
  return (await getDailyNote(today, id, token)) ?? emptyDay(today);
}

const answerOf = <Value>(read: PromiseSettledResult<Value>): Value | undefined =>
  read.status === 'fulfilled' ? read.value : undefined;
