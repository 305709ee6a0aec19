import { expect, test } from 'vitest';
import { sql } from '../database/sql';
import { contentAsMarkdown } from '../documents/asMarkdown';
import { storableText } from '../documents/withLines';
import { emptyDatabase } from '../testing/server';
import { giveSummariesBack } from './hiddenSummaries';

test('a summary that a line hides is given back once, and what people wrote since stays', async () => {
  const db = await emptyDatabase();
  const added = storableText('Falta la pintura');
  const edited = JSON.stringify([
    { type: 'paragraph', props: { backgroundColor: 'default' }, content: 'Nada' },
  ]);
  await db.run(sql`
    with workspace as (
      insert into workspaces (name, workspace_type) values ('Norte', 'personal') returning id)
    insert into meetings (workspace_id, name, summary, notes)
    select workspace.id, recaps.* from workspace, (values
      ('hidden', '- Se pinta', ${added}), ('edited', '- Se pinta', ${edited}),
      ('shown', '- Se pinta', ''), ('without', '', ${added})) as recaps`);
  const texts = async () =>
    (await db.many<{ notes: string }>(sql`select notes from meetings order by id`)).map(
      ({ notes }) => contentAsMarkdown(notes),
    );
  const given = ['- Se pinta\n\nFalta la pintura', 'Nada', '', 'Falta la pintura'];
  await giveSummariesBack(db);
  expect(await texts()).toEqual(given);
  await giveSummariesBack(db);
  expect(await texts()).toEqual(given);
  await db.close();
});
