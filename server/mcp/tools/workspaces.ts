import { z } from 'zod';
import { paletteSearch } from '../../functions/palette-search';
import { getUserWorkspaces, getWorkspace } from '../../functions/workspaces';
import { todayOf } from '../today';
import { oneLine, tool, workspace_id } from '../tool';

export const workspaceTools = [
  tool({
    name: 'list_workspaces',
    title: 'Ver workspaces',
    description:
      'Los workspaces de la persona, con el id que piden las demás herramientas, y la fecha de hoy donde vive.',
    input: {},
    does: 'reads',
    async run(visit) {
      const own = visit.outside?.workspaceId;
      const list = own
        ? [await getWorkspace.runFor(visit, { workspace_id: own })]
        : await getUserWorkspaces.runFor(visit, {});
      const names = list.map(({ id, name }) => `- ${oneLine(name)} (workspace_id: ${id})`);
      return [`Hoy es ${await todayOf(visit)}.`, ...names].join('\n');
    },
  }),

  tool({
    name: 'search',
    title: 'Buscar',
    description:
      'Busca en notas del día, documentos, resúmenes de reuniones, tareas, recortes y canvas. Encuentra lo que tiene todas las palabras: usá una o dos, sin conectores.',
    input: { workspace_id, query: z.string().min(1).max(200) },
    does: 'reads',
    async run(visit, { workspace_id, query }) {
      const given = { workspace_id, q: query, names: true };
      const found = await paletteSearch.runFor(visit, given);
      const line = (what: string, name: string, text: string) =>
        `- ${what}, "${oneLine(name)}"${text ? `: ${text}` : ''}`;
      const all = [
        ...found.daily_notes.map(({ date, line }) => `- nota del día ${date}: ${line}`),
        ...found.meetings.map((each) => line(`recap_id ${each.id}`, each.name, each.line)),
        ...found.documents.map((each) => line(`document_id ${each.id}`, each.name, each.line)),
        ...found.tasks.map((each) => line(`task_id ${each.id}`, each.title, each.line)),
        ...found.clips.map((each) => line(`recorte de ${each.domain}`, each.title, each.line)),
        ...found.canvases.map((each) => line('canvas', each.name, each.line)),
      ];
      return all.join('\n') || 'No hay nada con esas palabras.';
    },
  }),
];
