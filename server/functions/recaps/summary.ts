/*
 * Starts the writing of a meeting's summary, searches a recap for its leftovers, and lists names
 * for the atlas. Summary and search both load the recap's material and demand words in it before
 * they go on. The summary then notes its work and answers with a stream that reports on it, while
 * the search tags the recap, extracts, and answers when done. The list of names only reads.
 */
import { z } from 'zod';
import { contentVariety, SUMMARY_LENGTHS } from '../../../src/records/summaryLength';
import { eventStream } from '../../ai/eventStream';
import { suggestedNames } from '../../atlas/unconfirmed';
import { QueryError } from '../../database/database';
import { serverFunction } from '../../frame';
import { inWorkspace, itemId, text } from '../../input';
import { extractLeftovers } from '../../recaps/items/extract';
import { type RecapMaterial, recapMaterial } from '../../recaps/material';
import { requireWords } from '../../recaps/summary';
import { tagRecap } from '../../recaps/tagging';
import { isBeingSummarised, noteWork, workOnRecap } from '../../recaps/work';
import { refuse } from '../../refusal';
import { can } from '../../rights';
import { canOpen } from '../../sharing/rights';

/**
 * Trimming comes before measuring, so blanks at the ends don't count towards the 20,000
 * characters.
 */
const written = text.pipe(z.string().trim().max(20_000)).default('');

/** Tells the summary while it is written. It is stored also when the page has left. */
export const summarizeMeeting = serverFunction({
  name: 'summarize-meeting',
  costly: 'model',
  input: z.object({
    meeting_id: itemId,
    length: z.enum(SUMMARY_LENGTHS).catch('balanced'),
    template: z.string().max(100).default('structured'),
    custom_instructions: written,
    template_structure: written,
  }),
  right: ({ meeting_id }) => canOpen('write', 'meetings', meeting_id),
  transaction: false,
  async run({ db, services, user, input }) {
    const recap = await recapMaterial(db, input.meeting_id);
    requireWords(recap);
    // Two at once would both be put into the same text.
    if (await isBeingSummarised(db, recap.id)) {
      refuse(409, 'El resumen de este recap ya se está escribiendo.', 'resumen_en_curso');
    }
    const { length } = input;
    // With 'auto' the length comes from what was spoken; a chosen one stands. An unknown length
    // never gets here, as the input has already turned it into 'balanced'.
    const wishes = {
      length: length === 'auto' ? lengthFor(recap) : length,
      template: input.template,
      customInstructions: input.custom_instructions,
      templateStructure: input.template_structure,
    };
    // Noted before the stream opens, because workOnRecap needs the noted work to run on.
    const work = await noteWork(db, { meeting_id: recap.id, user_id: user.id, wishes });
    return eventStream(
      { background: services.background, label: 'summarize-meeting', outlives: true },
      (send, signal) => workOnRecap(services, work, recap, { send, signal }),
    );
  },
});

const lengthFor = ({ spoken }: RecapMaterial) => contentVariety(spoken)?.recommended ?? 'balanced';

/** Searches a recap for what it leaves behind: proposals, decisions, milestones. */
export const extractRecapActionables = serverFunction({
  name: 'extract-recap-actionables',
  costly: 'model',
  input: z.object({ meeting_id: itemId }),
  right: ({ meeting_id }) => canOpen('write', 'meetings', meeting_id),
  transaction: false,
  async run({ db, services, request, input }) {
    // Loads the material anew on each run, so that a second try doesn't work on what the first one
    // read.
    const extract = async () => {
      const recap = await recapMaterial(db, input.meeting_id);
      requireWords(recap);
      // The tags get a transaction of their own, and it ends before the extraction starts.
      await db.transaction((inside) => tagRecap(inside, recap));
      await extractLeftovers(services, recap, request.signal);
    };
    // One more try, and only for a query that gave way. If that try fails too, its error reaches
    // the caller, as does any other error at once.
    await extract().catch((error) => {
      if (error instanceof QueryError && error.gaveWay) return extract();
      throw error;
    });
  },
});

/** Names that recaps mention again and again and that the atlas doesn't have. */
export const getEntitySuggestions = serverFunction({
  name: 'get-entity-suggestions',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: async ({ db, workspaceId }) => ({ items: await suggestedNames(db, workspaceId) }),
});
