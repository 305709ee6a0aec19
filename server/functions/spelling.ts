/*
 * Has a language model correct misspelt words, and gives back pairs of a wrong and a right
 * spelling, each tied to the text it stands in. The model's list is checked against the texts that
 * were sent before it is returned.
 */
import { z } from 'zod';
import { askModelFor, hasModel, ORDINARY_SECONDS } from '../ai/model';
import { serverFunction } from '../frame';
import { inWorkspace, text } from '../input';
import { can } from '../rights';

const corrections = z.array(z.object({ id: z.string(), mal: z.string().min(1), bien: z.string() }));

/** Corrects words that the dictionaries have no suggestion for. Null where there is no model: theirs remain. */
export const correctSpelling = serverFunction({
  name: 'correct-spelling',
  costly: 'model',
  input: inWorkspace.extend({
    bloques: z.array(z.object({ id: z.string(), texto: text })).max(500),
    palabras: z.array(text).max(500),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  async run({ services, request, input: { bloques: blocks, palabras: words } }) {
    // An empty list of words costs no call to the model.
    if (!hasModel(services.settings) || words.length === 0) return null;
    const found = await askModelFor(services.settings, corrections, {
      task: [
        'Correct misspelt words of texts in Spanish and English. Change nothing but spelling.',
        'Give a list of {"id": the id of the text, "mal": the word as it stands there, "bien": the word as it should be}.',
        'Leave out names, technical words and whatever is right.',
      ].join('\n'),
      material: { Words: words.join('\n'), Texts: JSON.stringify(blocks) },
      signal: request.signal,
      within: ORDINARY_SECONDS,
    });
    const texts = new Map(blocks.map(({ id, texto }) => [id, texto]));
    // For a text "a" with "Hola mundp", mundp to mundo stays. A pair that changes nothing falls
    // out, and so does one whose id or word the model made up.
    return found.filter(({ id, mal, bien }) => mal !== bien && texts.get(id)?.includes(mal));
  },
});
