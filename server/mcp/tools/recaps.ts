import { z } from 'zod';
import { currentSummary } from '../../../src/records/recapSummary';
import { withLines } from '../../documents/withLines';
import { getMeeting, getMeetings, updateMeeting } from '../../functions/recaps';
import { shownText } from '../../recaps/shownText';
import { refuse } from '../../refusal';
import { isStoredHere } from '../../storage/names';
import { clockOf } from '../today';
import {
  ALL,
  day,
  from,
  idFrom,
  lines,
  markdown,
  oneLine,
  textOf,
  tool,
  workspace_id,
} from '../tool';

const recap_id = idFrom('list_recaps o search');

export const recapTools = [
  tool({
    name: 'list_recaps',
    title: 'Ver reuniones',
    description: 'Los resúmenes de reuniones (recaps), los últimos primero.',
    input: { workspace_id, date_from: day.optional(), date_to: day.optional(), from },
    does: 'reads',
    async run(visit, { from, ...input }) {
      const recaps = await getMeetings.runFor(visit, { ...input, light: true, limit: ALL });
      const at = await clockOf(visit);
      return lines(
        recaps,
        from,
        ({ id, name, date }) => `- recap_id ${id}, ${at(date)}: ${oneLine(name)}`,
        'No hay reuniones.',
      );
    },
  }),

  tool({
    name: 'read_recap',
    title: 'Leer el resumen de una reunión',
    description: 'El resumen de una reunión y lo que la persona anotó en ella, en Markdown.',
    input: {
      recap_id,
      transcript: z.boolean().default(false).describe('También todo lo que se dijo.'),
    },
    does: 'reads',
    async run(visit, { recap_id: id, transcript }) {
      const recap = await getMeeting.runFor(visit, { id });
      const at = await clockOf(visit);
      const part = (title: string, text: string | null | undefined) =>
        text ? [`## ${title}`, text] : [];
      return [
        `# ${oneLine(recap.name)} (${at(recap.date)})`,
        currentSummary(recap, textOf) || 'Todavía no tiene resumen.',
        ...part('Notas propias', textOf(recap.user_notes)),
        ...(transcript
          ? part('Transcripción', recap.transcription_diarized || recap.transcription)
          : []),
      ].join('\n\n');
    },
  }),

  tool({
    name: 'add_to_recap',
    title: 'Sumar al resumen de una reunión',
    description: 'Suma texto al final del resumen de una reunión y deja lo demás como está.',
    input: { recap_id, markdown: markdown.describe('Sólo lo nuevo, en Markdown.') },
    does: 'adds',
    async run(visit, { recap_id: id, markdown }) {
      const recap = await getMeeting.runFor(visit, { id });
      if (recap.summary_underway && !recap.summary) {
        // It would come to stand behind the new lines, where nobody sees it.
        refuse(409, 'El resumen de este recap ya se está escribiendo.');
      }
      const notes = withLines(shownText(recap), markdown, {
        isOwn: isStoredHere(visit.services.settings),
      });
      const given = { id, notes, base: { notes: recap.notes_hash } };
      const { name } = await updateMeeting.runFor(visit, given);
      return `Quedó en "${oneLine(name)}".`;
    },
  }),
];
