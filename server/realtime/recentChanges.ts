import { ANNOUNCED_TABLES, ROWS_AT_ONCE } from '../../src/records/kinds';

/** So long pages take what they have read for new. */
const KEPT_MS = 10 * 60_000;
/** Of each workspace. */
const MOST_KEPT = 500;

/** What workspaces were told lately, for pages that read their lists when they couldn't hear it. */
export interface RecentChanges {
  keep(channel: string, change: unknown): void;
  /** `since` counts back from now, in milliseconds. Where that is too far back to know, every table has changed. */
  told(channel: string, since?: number): unknown[];
}

interface Kept {
  /** When each was told last: who types in a text changes the same row again and again. */
  changes: Map<string, number>;
  /** What was told until then may be missing. */
  wholeSince: number;
  forgetting: NodeJS.Timeout;
}

/** Nobody but the server speaks there. */
const isFeed = (channel: string) => channel.startsWith('ws-cambios-');

export function createRecentChanges(): RecentChanges {
  const startedAt = performance.now();
  const workspaces = new Map<string, Kept>();
  return {
    keep(channel, change) {
      if (!isFeed(channel)) return;
      const kept = workspaces.get(channel) ?? {
        changes: new Map(),
        wholeSince: startedAt,
        forgetting: setTimeout(() => workspaces.delete(channel), KEPT_MS).unref(),
      };
      workspaces.set(channel, kept);
      kept.forgetting.refresh();
      const { changes } = kept;
      const text = JSON.stringify(change, withFewRows);
      changes.delete(text);
      changes.set(text, performance.now());
      const [oldest] = changes;
      if (!oldest || changes.size <= MOST_KEPT) return;
      changes.delete(oldest[0]);
      kept.wholeSince = oldest[1];
    },
    told(channel, since = 0) {
      if (!isFeed(channel)) return [];
      const from = performance.now() + since;
      const kept = workspaces.get(channel);
      if (since < -KEPT_MS || from <= (kept?.wholeSince ?? startedAt)) {
        return ANNOUNCED_TABLES.map((tabla) => ({ tabla }));
      }
      return [...(kept?.changes ?? [])].flatMap(([text, at]) =>
        at < from ? [] : JSON.parse(text),
      );
    },
  };
}

/** Of more rows than these pages read the whole list. */
const withFewRows = (_: string, value: unknown) =>
  Array.isArray(value) && value.length > ROWS_AT_ONCE ? null : value;
