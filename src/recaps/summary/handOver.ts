import type { RowId } from '../../backend/events';
import { readText, removeKey, writeText } from '../../platform/storage';

/** A summary that is to be written as soon as its recap is opened, and how. */
interface Wanted {
  /** The id of a style. */
  style?: string | null;
  length?: string | null;
}

const RECAP = 'qv_autosummarize';
const STYLE = 'qv_autosummarize_template';
const LENGTH = 'qv_autosummarize_length';

/** Whoever made the recap asks; the screen that opens it starts the summary. */
export function askForSummary(recapId: RowId, { style, length }: Wanted = {}) {
  takeKeys();
  writeText(RECAP, String(recapId));
  if (style) writeText(STYLE, style);
  if (length) writeText(LENGTH, length);
}

/** What was asked for this recap, once; null where nothing was. */
export function takeAskedSummary(recapId: RowId): Wanted | null {
  return readText(RECAP) === String(recapId) ? takeKeys() : null;
}

function takeKeys(): Wanted {
  const wanted = { style: readText(STYLE), length: readText(LENGTH) };
  for (const key of [RECAP, STYLE, LENGTH]) removeKey(key);
  return wanted;
}
