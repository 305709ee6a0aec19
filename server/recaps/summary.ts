import { stripPlaceholderValues } from '../../src/records/placeholders';
import { automaticName } from '../../src/records/recapName';
import { isBare } from '../ai/bareText';
import type { Send } from '../ai/eventStream';
import { hasModel, someWords } from '../ai/model';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import { readTexts } from '../longTexts/read';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { noteFilesIn } from '../storage/named';
import { assetPathsIn } from '../storage/names';
import { withTicks } from './items/ticked';
import { titlesToDo } from './items/titles';
import type { RecapMaterial } from './material';
import { modelSummary, type SummaryWishes } from './modelSummary';

export function requireWords({ spoken, notes }: RecapMaterial): void {
  if (!spoken && !notes) refuse(400, 'Este recap todavía no tiene nada que resumir.');
}

/** Writes the summary of a recap and stores it. Only a whole one is stored; it names a recap that nobody has named. */
export async function writeSummary(
  services: Services,
  recap: RecapMaterial,
  { wishes }: { wishes: SummaryWishes },
  send: Send,
  signal: AbortSignal,
): Promise<void> {
  const written = hasModel(services.settings)
    ? await modelSummary(
        services.settings,
        recap,
        wishes,
        await titlesToDo(services.db, recap.id),
        {
          signal,
          onProgress: (hechos, total) => send({ pipeline: { hechos, total } }),
          onText: (content) => send({ choices: [{ delta: { content } }] }),
        },
      )
    : await ruled(services.db, recap, wishes);
  const summary = await withTicks(services.db, recap.id, stripPlaceholderValues(written));
  someWords(summary);
  // Whoever describes the form may have wished for a sentence.
  const hasOwnForm = wishes.customInstructions || wishes.templateStructure;
  if (hasModel(services.settings) && !hasOwnForm && isBare(summary)) {
    refuse(502, 'El modelo de lenguaje no escribió un resumen. Quedó el texto que había.');
  }
  const name = automaticName(recap, summary, recap.zone, recap.written);
  // Whoever brought an address into the words that are summed up needn't be able to see the file.
  const files = { shown: [], written: assetPathsIn(summary) };
  await noteFilesIn(services.db, { type: 'meeting', id: recap.id }, null, files);
  const stored = await services.db.maybe<{ name: string }>(sql`
    update meetings set summary = ${summary}, updated_at = now(),
      summary_hidden_since = case when summary = '' and notes <> '' then now() end,
      name = case when name = ${recap.name} then coalesce(${name}, name) else name end
    where id = ${recap.id} and deleted_at is null returning name`);
  announceChange(services, recap.workspace_id, 'meetings', 'UPDATE', [recap.id]);
  send({ final_summary: summary, name: stored?.name });
}

function ruled(db: Database, recap: RecapMaterial, wishes: SummaryWishes): Promise<string> {
  const { atlas, written, recorder } = recap;
  const { length, template, customInstructions, templateStructure } = wishes;
  const hasWishes = Boolean(customInstructions || templateStructure || template !== 'structured');
  // Others will read it, too.
  const sentences = recap.sentences.map((sentence) =>
    sentence.speaker === 'Yo' ? { ...sentence, speaker: recorder ?? 'Yo' } : sentence,
  );
  return readTexts(
    'summary',
    { sentences, entities: atlas.entities, language: written, length, hasWishes },
    { db, workspaceId: recap.workspace_id, texts: [recap.spoken] },
  );
}
