import { expect, test } from 'vitest';
import { summaryPreviewText } from '../items/clip/texts';
import type { Artifact } from '../records/artifact';
import type { ClipFacet, WebClip } from '../records/clip';
import { clipFacets, clipMatchesFacet } from './facets/clipFacets';
import { groupByAge, listEntries } from './list/groups';

const HOUR = 3_600_000;
const NOW = Date.parse('2027-03-20T12:00:00Z');
const clip = (id: number, fields: Partial<WebClip> = {}) =>
  ({
    id,
    title: `Clip ${id}`,
    url: '',
    domain: '',
    source: 'web',
    clip_type_id: null,
    created_at: new Date(NOW).toISOString(),
    ...fields,
  }) as WebClip;
const artifact = { id: 1, name: 'Tablero', created_at: new Date(NOW).toISOString() } as Artifact;
const labels = (facets: ClipFacet[]) => facets.map(({ label, count }) => `${label} ${count}`);

test('facets count each clip once, the most frequent first', () => {
  const acme = { id: 1, type: 'organization', name: 'Acme' };
  const clips = [
    clip(1, { domain: 'b.com', clip_type_id: 1, entities: [acme] }),
    clip(2, { domain: 'a.com', clip_type_id: 2, entities: [acme, { ...acme, type: 'person' }] }),
    clip(3, { source: 'captura', clip_type_id: 2 }),
    clip(4, { source: 'otra' as never, clip_type_id: 9 }),
  ];
  const clipTypes = [1, 2, 3].map((id) => ({ id, name: `Tipo ${id}` }));
  const facets = clipFacets({ clips, clipTypes, artifacts: 0 });
  expect(labels(facets.sources)).toEqual(['Web 3', 'Capturas 1']);
  expect(labels(facets.types)).toEqual(['Tipo 2 2', 'Tipo 1 1']);
  expect(labels(facets.domains)).toEqual(['a.com 1', 'b.com 1']);
  expect([labels(facets.organizations), labels(facets.people)]).toEqual([['Acme 2'], ['Acme 1']]);
  // What a facet counts is what it lists.
  for (const facet of Object.values(facets).flat()) {
    expect(clips.filter((each) => clipMatchesFacet(each, facet))).toHaveLength(facet.count);
  }
  expect(clipFacets({ clips: [clip(1)], clipTypes, artifacts: 0 }).sources).toEqual([]);
});

test('the list groups by hours passed, whatever the calendar says', () => {
  const aged = (hours: number, id = hours) =>
    clip(id, { created_at: new Date(NOW - hours * HOUR).toISOString() });
  const clips = [aged(25), aged(23), aged(-5), aged(24 * 400), clip(9, { created_at: '' })];
  const entries = listEntries({ clips, artifacts: [], facet: null, search: '' });
  const groups = groupByAge(entries, NOW).map(({ label, entries }) => [label, entries.length]);
  expect(groups).toEqual([
    ['Hoy', 2],
    ['Ayer', 1],
    ['Más viejo', 2],
  ]);
});

test.each([
  ['tablero', null, 1],
  ['ÓBRA', null, 2],
  ['', 'artifact', 1],
  ['', 'web', 2],
])('a search for "%s" among %s finds %i', (search, source, count) => {
  const clips = [clip(1, { note: 'La obra' }), clip(2, { summary_preview: '**Obra** nueva' })];
  const facet: ClipFacet | null = source
    ? { kind: 'source', id: source, label: '', count: 0 }
    : null;
  expect(listEntries({ clips, artifacts: [artifact], facet, search })).toHaveLength(count);
});

test.each([
  ['## Un *techo* de [Acme](https://a.example)', 'Un techo de Acme'],
  ['3 * 4 = 12 y snake_case', '3 * 4 = 12 y snake_case'],
])('"%s" reads as "%s"', (summary_preview, text) => {
  expect(summaryPreviewText({ summary_preview })).toBe(text);
});
