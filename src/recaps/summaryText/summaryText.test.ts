import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { detectPersonNames } from './detectPersonNames';
import { dedupeNamedPeople, namedPeopleOf } from './namedPeople';
import { linkPersonName } from './personName';
import { streamedLine } from './streamedLine';
import { summaryMarkdownToHtml } from './summaryMarkdownToHtml';

test.each([
  ['Ramiro habló con Ramiro Olmedo.', 'Ramiro', 'Ramiro Olmedo', 2],
  ['tomas iriarte y Tomas', 'Tomas', 'Tomás Iriarte', 2],
  ['Ramirona, xRamiro', 'Ramiro', 'Ramiro Olmedo', 0],
  ['Ana llamó', 'Ana', 'Ana $& Paz', 1],
])('in «%s» %s is %s, %i times', (text, raw, full, times) => {
  const linked = linkPersonName(text, raw, full);
  expect(linked.split(full)).toHaveLength(times + 1);
  const surname = full.split(' ').at(-1);
  expect(linked).not.toContain(`${surname} ${surname}`);
});

const atlas = ['Ramiro Olmedo', 'Tomás Iriarte', 'Plan Norte', 'Zoe', 'Santiago Paz'].map(
  (canonical_name, id): KnowledgeEntity => ({ id, canonical_name, type: 'person' }),
);
const twoRamiros = [...atlas, { id: 9, canonical_name: 'Ramiro Quiroga' }];

test.each([
  ['Ramiro expone. Cierra Ramiro Olmedo.', atlas, ['Ramiro Olmedo'], []],
  ['Ramiro expone.', atlas, [], ['Ramiro Olmedo']],
  ['Ramiro expone.', twoRamiros, [], []],
  ['Ramiro expone con Ramiro Quiroga.', twoRamiros, ['Ramiro Quiroga'], []],
  ['Plan: el plan sigue. Mayo. Zoe vino.', atlas, [], []],
  ['Viene Sant… o Santia. Tomas también.', atlas, [], ['Santiago Paz', 'Tomás Iriarte']],
])('«%s»', (text, entities, sure, asked) => {
  const { certain, uncertain } = detectPersonNames(text, entities);
  expect(certain.map(({ entity }) => entity.canonical_name)).toEqual(sure);
  expect(uncertain.map(({ candidates }) => candidates[0]?.canonical_name).sort()).toEqual(asked);
});

test.each(['Personas nombradas', 'People named'])(
  'under "%s" a person is listed once, by the fuller name, at the place of the first',
  (heading) => {
    const people = '- Ramiro — ventas\n- Eva (diseño)\n- **Ramiro Olmedo** — ventas\n- Eva — otra';
    const text = `# Ramiro\n- Ramiro\n- Ramiro\n## ${heading}\n${people}\n## Fin\n- Eva`;
    const clean = dedupeNamedPeople(text);
    expect(clean).toBe(
      `# Ramiro\n- Ramiro\n- Ramiro\n## ${heading}\n- **Ramiro Olmedo** — ventas\n- Eva (diseño)\n## Fin\n- Eva`,
    );
    expect(namedPeopleOf(clean)).toEqual(['Ramiro Olmedo', 'Eva']);
  },
);

test('a summary becomes what the editor reads', () => {
  const markdown = '# A & **b**\n## C\n1) uno\n- [x] hecho\n- [ ] no\n→ algo\n---\n#### nota\n';
  expect(summaryMarkdownToHtml(markdown).split('\n')).toEqual([
    '<h1>A &amp; <strong>b</strong></h1>',
    '<p></p>',
    '<h2>C</h2>',
    '<ol>',
    '<li>uno</li>',
    '</ol>',
    '<ul data-type="taskList">',
    '<li data-type="taskItem" data-checked="true"><p>hecho</p></li>',
    '<li data-type="taskItem" data-checked="false"><p>no</p></li>',
    '</ul>',
    '<ul>',
    '<li>algo</li>',
    '</ul>',
    '<p>#### nota</p>',
  ]);
});

test.each([
  ['## Decisiones', 'Decisiones'],
  ['##', ''],
  ['- Queda como está', '• Queda como está'],
  ['- [', '☐ '],
  ['- [ ] Mandar la propuesta', '☐ Mandar la propuesta'],
  ['- [x] Hecho', '☑ Hecho'],
  ['- [Ana] confirma', '• [Ana] confirma'],
  ['2) Después', '2) Después'],
  ['-10 % en enero', '-10 % en enero'],
  ['---', ''],
])('while it is being written «%s» reads «%s»', (line, read) => {
  const { mark, words } = streamedLine(line);
  expect(mark ? `${mark} ${words}` : words).toBe(read);
});
