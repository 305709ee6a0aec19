import { afterAll, beforeAll, expect, test } from 'vitest';
import { nameFinder } from '../src/records/lines/names';
import type { OpenDatabase } from './database/database';
import { sql } from './database/sql';
import { isNamedIn, nameHolds } from './nameSearch';
import { emptyDatabase } from './testing/server';

let db: OpenDatabase;
beforeAll(async () => {
  db = await emptyDatabase();
});
afterAll(() => db.close());

test('accented capitals are found on a server whose locale knows none', async () => {
  const text = sql`('Lo pidió ÁNGELES MUÑOZ' collate "C")`;
  const found = await db.one(sql`
    select ${nameHolds(text, 'ángeles muñ')} as name, ${isNamedIn(text, 'Muñoz')} as named,
      words_of(${text}) = words_of('lo pidio angeles munoz') as words`);
  expect(found).toEqual({ name: true, named: true, words: true });
});

test.each([
  ['Pagar la luz', 'Luz', false],
  ['llamar a luz', 'Luz', true],
  ['Se fue la luz; hablar con luz por el seguro', 'Luz', true],
  ['Luz trae el contrato', 'Luz', true],
  ['PAGAR LA LUZ', 'Luz', false],
  ['Cerrar el informe de julio', 'Julio', false],
  ['Viajamos en Julio', 'Julio', false],
  ['Vence el 3 de Julio', 'Julio', false],
  ['Reunión con Julio', 'Julio', true],
  ['reunión con julio por la obra', 'Julio', true],
  ['We may need a new printer', 'May', false],
  ['Launch in May, or May 3', 'May', false],
  ['Send May the keys', 'May', true],
  ['call may about the keys', 'May', true],
  ['The call will be short', 'Will', false],
  ['Mark the invoices as paid', 'Mark', false],
  ['Call Tom. Bill them', 'Bill', false],
  ['Send Mark the invoices', 'Mark', true],
  ['Mark sends the invoices', 'Mark', true],
  ['@mark send the invoices', 'Mark', true],
  ['Write to info@mark.example', 'Mark', false],
  ['Comprar ángeles para el árbol', 'Ángel', false],
  ['Llevar el auto de ángel', 'Ángel', false],
  ['Llevar el auto de Ángel', 'Angel', true],
  ['pedirle a ana y a beto las fotos', 'Ana', true],
  ['Avisar a Luz Paz', 'Luz', false],
])('«%s» speaks of %s: %s, on the page as in the database', async (text, name, isNamed) => {
  const longer = ['Luz Paz'];
  const found = nameFinder({ people: [name], orgs: longer, projects: [] })(text);
  expect(found.some((each) => each.name === name)).toBe(isNamed);
  const row = await db.one(sql`select ${isNamedIn(sql`${text}::text`, name, longer)} as named`);
  expect(row).toEqual({ named: isNamed });
});

test('a name is found among thousands that begin with it', async () => {
  const longer = Array.from({ length: 5000 }, (_, place) => `Luz Paz ${place}`);
  const isNamed = (text: string) => isNamedIn(sql`${text}::text`, 'Luz', ['Luz Paz', ...longer]);
  const row = await db.one(sql`
    select ${isNamed('Avisar a Luz Paz 7')} as longer, ${isNamed('Avisar a Luz')} as itself`);
  expect(row).toEqual({ longer: false, itself: true });
});

test('what is searched is filled again where a dump is restored, which knows no schema by itself', async () => {
  await db.transaction(async (inside) => {
    await inside.run(sql`set local search_path = ''`);
    await inside.run(sql`select public.words_in(gen_random_uuid(), 'Acta')`);
  });
});
