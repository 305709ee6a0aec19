import type { RowId } from '../../backend/events';
import { readJson, readText, removeKey, writeJson, writeText } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';

/** A summary that is to be written as soon as its recap is opened, and how. */
interface Wanted {
  /** The id of a style. */
  style?: string | null;
  length?: string | null;
}

const RECAP = 'qv_autosummarize';
const STYLE = 'qv_autosummarize_template';
const LENGTH = 'qv_autosummarize_length';
/** Those that were asked for before the last one, by recap. */
const OTHERS = 'qv_autosummarize_others';

/** Whoever made the recap asks; the screen that opens it starts the summary. */
export function askForSummary(recapId: RowId, { style, length }: Wanted = {}) {
  const last = readText(RECAP);
  const lastWanted = takeKeys();
  if (last) writeJson(OTHERS, { ...others(), [last]: lastWanted });
  writeText(RECAP, String(recapId));
  if (style) writeText(STYLE, style);
  if (length) writeText(LENGTH, length);
}

/** What was asked for this recap, once; null where nothing was. */
export function takeAskedSummary(recapId: RowId): Wanted | null {
  const { [String(recapId)]: wanted, ...rest } = others();
  if (wanted) writeJson(OTHERS, rest);
  return readText(RECAP) === String(recapId) ? takeKeys() : (wanted ?? null);
}

function others(): Record<string, Wanted> {
  const stored = readJson(OTHERS);
  return isRecord(stored) ? (stored as Record<string, Wanted>) : {};
}

function takeKeys(): Wanted {
  const wanted = { style: readText(STYLE), length: readText(LENGTH) };
  for (const key of [RECAP, STYLE, LENGTH]) removeKey(key);
  return wanted;
}
