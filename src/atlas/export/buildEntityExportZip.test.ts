/*
 * Checks the names, paths and texts of an entity's archive without zipping anything. Small makers
 * fill in empty material, `buildEntityExportZip` turns it into a folder, and `filesIn` flattens
 * that folder into texts by path to compare. The dates are fixed, so the expected texts hold on
 * any day.
 */
import { expect, it } from 'vitest';
import type { ZipFolder } from '../../items/export/ZipFolder';
import type { Definition } from '../../records/dailyNote';
import type { Meeting } from '../../records/meeting';
import { buildEntityExportZip, type EntityExport, type Material } from './buildEntityExportZip';
import { archiveName, exportName } from './names';

/**
 * Shared by the entity and its children; each maker adds the name itself.
 */
const nothing = { type: 'project', documents: [], meetings: [], tasks: [], worklog: [] };
const entity = (more: Partial<EntityExport>): EntityExport => ({
  ...nothing,
  id: 7,
  name: 'Portal',
  definitions: [],
  notes: [],
  related: [],
  overview: '',
  children: [],
  ...more,
});
const child = (name: string, document: string): Material => ({
  ...nothing,
  name,
  documents: [{ name: document, content: '<p>Uno</p>', updated_at: '2027-01-02T03:04:05Z' }],
});
/**
 * The cast lets fields be left out, so the fallbacks for a missing name, date or text get tested.
 */
const meeting = (fields: Partial<Meeting>) => ({ id: 1, ...fields }) as Meeting;

/** The texts of the archive by their paths. */
function filesIn({ entries }: Pick<ZipFolder, 'entries'>, path = ''): Record<string, string> {
  // Bytes are a file; anything else is taken as a folder whose first element holds its entries,
  // and is walked with its name and a slash added to the path.
  return Object.assign(
    {},
    ...Object.entries(entries).map(([name, entry]) =>
      entry instanceof Uint8Array
        ? { [path + name]: new TextDecoder().decode(entry) }
        : filesIn({ entries: (entry as unknown as [ZipFolder['entries']])[0] }, `${path + name}/`),
    ),
  );
}

// In the first case slash and colon become a dash each, and the two spaces shrink to one. Dots or
// blanks alone leave nothing usable, so the fallback takes over.
it.each([
  ['A/B:  C', 'A-B- C'],
  ['..', 'sin-titulo'],
  [' ', 'sin-titulo'],
  ['x'.repeat(70), 'x'.repeat(60)],
])('calls a folder for %j %j', (name, clean) => expect(exportName(name, 60)).toBe(clean));

it('names the download', () => {
  // Here the colon and the space after it are one run and become one dash, unlike in the folder's
  // name, 'A-B- C'.
  expect(archiveName('A/B: C')).toBe('A-B-C-export.zip');
  expect(archiveName('')).toBe('entidad-export.zip');
});

it('keeps everything under one folder, and children of one name apart', () => {
  const children = [child('Uno', 'Acta: 3/4'), child('Uno', 'Otra'), child('..', 'Fuera')];
  const files = filesIn(buildEntityExportZip(entity({ name: 'A/B: C', children })));
  // A space sorts before a slash, which puts 'Uno (2)' ahead of 'Uno'.
  expect(Object.keys(files).sort()).toEqual([
    'A-B- C/_LEEME.md',
    'A-B- C/data.json',
    'A-B- C/hijos/Uno (2)/documentos/01-Otra.md',
    'A-B- C/hijos/Uno/documentos/01-Acta- 3-4.md',
    'A-B- C/hijos/sin-titulo/documentos/01-Fuera.md',
  ]);
  // Only the path is cleaned: the heading keeps the colon and the slash of the name.
  expect(files['A-B- C/hijos/Uno/documentos/01-Acta- 3-4.md']).toBe(
    '# Acta: 3/4\n\n_2027-01-02_\n\nUno\n',
  );
});

it('writes what there is, and says what there is not', () => {
  const files = filesIn(
    buildEntityExportZip(
      entity({
        overview: ' Es un portal. ',
        meetings: [
          meeting({ name: 'Reunion' }),
          meeting({ date: '2027-01-03', transcription: 'Hola\nChau' }),
        ],
        tasks: [{ id: 1, title: 'Pintar', status: 'pending', due_date: '2027-02-01' }],
        worklog: [{ id: 2, title: 'Lijar', status: 'completed' }],
        definitions: [{ title: 'Azul' } as Definition],
        notes: [
          { date: '2027-01-01', snippet: 'antes' },
          { date: '2027-01-02', snippet: 'después' },
        ],
        related: [
          { name: 'Ana', type: 'person', count: 3 },
          { name: 'Eva', type: 'person', count: 0 },
        ],
      }),
      new Date('2027-01-05T06:07:08Z'),
    ),
  );
  // The first recap has no date: 'sf' takes its place in the file name, and its line in the text
  // stays empty. Notes come latest first.
  expect(files).toMatchObject({
    'Portal/wiki.md': '# Portal\n\nEs un portal.\n',
    'Portal/recaps/01-sf-Reunion.md': '# Reunion\n\n\n\n_(recap sin contenido)_\n',
    'Portal/recaps/02-2027-01-03-recap.md':
      '# Recap\n\n_2027-01-03_\n\n## Transcripción\n\nHola\n\nChau\n',
    'Portal/tareas-y-hitos.md': [
      '# Tareas de Portal\n\n## Tareas (2 · 1 hechas)\n\n- [ ] Pintar — 2027-02-01\n- [x] Lijar\n',
      '## Definiciones / notas (1)\n\n- **Azul**: \n',
    ].join('\n'),
    'Portal/daily-notes.md':
      '# Menciones en notas diarias — Portal\n\n## 2027-01-02\n\ndespués\n\n## 2027-01-01\n\nantes\n',
    'Portal/relaciones.md':
      '# Entidades relacionadas — Portal\n\n- Ana (person) — 3 co-menciones\n- Eva (person)\n',
  });
  // The JSON keeps the notes in the order given, and a count of 0 stays in it though the Markdown
  // leaves it out.
  expect(JSON.parse(files['Portal/data.json'] ?? '')).toMatchObject({
    exported_at: '2027-01-05 06:07',
    daily_notes: [{ date: '2027-01-01', text: 'antes' }, { date: '2027-01-02' }],
    tasks: [{ title: 'Pintar', done: false, due_date: '2027-02-01' }],
    related: [{ count: 3 }, { count: 0 }],
  });
  expect(files['Portal/_LEEME.md']).not.toContain('\n\n');
});
