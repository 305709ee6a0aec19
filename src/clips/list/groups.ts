import { traducir } from '../../i18n';
import { summaryPreviewText } from '../../items/clip/texts';
import type { Artifact } from '../../records/artifact';
import { type ClipFacet, clipDisplayTitle, type WebClip } from '../../records/clip';
import { searchBy } from '../../records/search';
import { clipMatchesFacet } from '../facets/clipFacets';

export type ListEntry = { time: number } & (
  | { kind: 'clip'; clip: WebClip }
  | { kind: 'artifact'; artifact: Artifact }
);

interface AgeGroup {
  label: string;
  entries: ListEntry[];
}

const DAY_MS = 24 * 60 * 60 * 1000;

/** Each with the age, in days, that it ends at. */
const AGES: [label: string, days: number][] = [
  [traducir('Hoy'), 1],
  [traducir('Ayer'), 2],
  [traducir('Esta semana'), 7],
  [traducir('Este mes'), 30],
  [traducir('Este año'), 365],
  [traducir('Más viejo'), Number.POSITIVE_INFINITY],
];

interface Listed {
  clips: readonly WebClip[];
  artifacts: readonly Artifact[];
  facet: ClipFacet | null;
  search: string;
}

/** What a facet and a search leave of the clips and artifacts, the newest first. */
export function listEntries({ clips, artifacts, facet, search }: Listed): ListEntry[] {
  const isFound = byText(search);
  const found = clips.filter((clip) => clipMatchesFacet(clip, facet) && isFound(clip));
  const showsArtifacts = !facet || (facet.kind === 'source' && facet.id === 'artifact');
  const made = showsArtifacts ? artifacts.filter(byName(search)) : [];
  return [
    ...found.map((clip) => ({ kind: 'clip' as const, clip, time: timeOf(clip) })),
    ...made.map((artifact) => ({ kind: 'artifact' as const, artifact, time: timeOf(artifact) })),
  ].sort((a, b) => b.time - a.time);
}

const byText = searchBy<WebClip>((clip) => [
  clipDisplayTitle(clip),
  ...[clip.domain, clip.url, clip.excerpt, clip.note],
  summaryPreviewText(clip),
]);
const byName = searchBy<Artifact>(({ name }) => [name]);

const timeOf = ({ created_at }: { created_at: string }) => Date.parse(created_at) || 0;

/** By how long ago something was saved, and not by calendar days. */
export function groupByAge(entries: readonly ListEntry[], now = Date.now()): AgeGroup[] {
  const groups = AGES.map(([label]): AgeGroup => ({ label, entries: [] }));
  for (const entry of entries) {
    const age = (now - entry.time) / DAY_MS;
    groups[AGES.findIndex(([, days]) => age < days)]?.entries.push(entry);
  }
  return groups.filter(({ entries: { length } }) => length > 0);
}
