import { addToDailyNote, getDailyNote } from '../../functions/daily-notes';
import { getDefinitions } from '../../functions/day-closing';
import { todayOf } from '../today';
import { day, from, lines, markdown, oneLine, textOf, tool, workspace_id } from '../tool';

export const dayTools = [
  tool({
    name: 'read_day',
    title: 'Leer la nota de un día',
    description: 'El texto de la nota de un día, en Markdown.',
    input: { workspace_id, date: day },
    does: 'reads',
    async run(visit, input) {
      const note = await getDailyNote.runFor(visit, input);
      return textOf(note?.content) || `La nota del ${input.date} está vacía.`;
    },
  }),

  tool({
    name: 'add_to_day',
    title: 'Sumar a la nota de un día',
    description:
      'Suma líneas al final de la nota de un día, o de la de hoy si no se dice cuál, y deja lo demás como está. "- [ ] texto" es un pendiente.',
    input: {
      workspace_id,
      date: day.optional(),
      markdown: markdown.describe('Sólo las líneas nuevas, en Markdown.'),
    },
    does: 'adds',
    async run(visit, input) {
      const given = { ...input, date: input.date ?? (await todayOf(visit)) };
      const { date } = await addToDailyNote.runFor(visit, given);
      return `Quedó en la nota del ${date}.`;
    },
  }),

  tool({
    name: 'list_decisions',
    title: 'Ver decisiones',
    description: 'Lo último que se decidió, en reuniones y en las notas del día.',
    input: { workspace_id, from },
    does: 'reads',
    async run(visit, { from, ...input }) {
      const { definitions } = await getDefinitions.runFor(visit, { ...input, limit: 1000 });
      const told = ({ title, date, source_id, source_name }: (typeof definitions)[number]) => {
        const source = source_id ? ` (recap_id ${source_id}, "${oneLine(source_name)}")` : '';
        return `- ${date}: ${oneLine(title)}${source}`;
      };
      return lines(definitions, from, told, 'Todavía no hay decisiones anotadas.');
    },
  }),
];
