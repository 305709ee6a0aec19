import { z } from 'zod';
import { type ARTIFACT_ORIGINS, ARTIFACT_TYPES } from '../../../src/records/artifact';
import { getArtifacts, saveArtifact } from '../../functions/artifacts';
import { from, idFrom, lines, oneLine, tool, workspace_id } from '../tool';

/** Whose artifact it is, by what the program calls itself. */
function originOf(program = ''): (typeof ARTIFACT_ORIGINS)[number] {
  if (/claude|anthropic/i.test(program)) return 'claude';
  if (/gpt|openai/i.test(program)) return 'chatgpt';
  return /gemini|google/i.test(program) ? 'gemini' : 'desconocido';
}

export const artifactTools = [
  tool({
    name: 'list_artifacts',
    title: 'Ver artefactos',
    description:
      'Las páginas y los archivos que se hicieron en un chat y quedaron en el workspace.',
    input: { workspace_id, from },
    does: 'reads',
    async run(visit, { from, ...input }) {
      const artifacts = await getArtifacts.runFor(visit, input);
      return lines(
        artifacts,
        from,
        ({ id, name, tipo }) => `- artifact_id ${id} (${tipo}): ${oneLine(name)}`,
        'No hay artefactos.',
      );
    },
  }),

  tool({
    name: 'save_artifact',
    title: 'Guardar un artefacto',
    description:
      'Guarda entera una página o un archivo que hiciste en este chat, para verlo en Quorvanelle. Con artifact_id queda como la versión siguiente de uno que ya está.',
    input: {
      workspace_id,
      artifact_id: idFrom('save_artifact o list_artifacts').optional(),
      name: z.string().min(1).max(300),
      type: z.enum(ARTIFACT_TYPES),
      content: z.string().min(1),
      note: z.string().max(300).optional().describe('Qué cambió en esta versión.'),
    },
    does: 'adds',
    async run(visit, { type: tipo, note: nota, ...input }) {
      const origen = originOf(visit.outside?.name);
      const made = await saveArtifact.runFor(visit, { ...input, tipo, nota, origen });
      return `Guardado: artifact_id ${made.id}, versión ${made.version_actual}.`;
    },
  }),
];
