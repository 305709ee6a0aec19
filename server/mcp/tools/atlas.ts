import { z } from 'zod';
import { relationTypes, TIPOS_DE_APORTE } from '../../../src/records/atlas';
import { entityTypes, type KnowledgeEntity } from '../../../src/records/entity';
import { plegar } from '../../../src/records/search';
import { updateKnowledgeEntity, upsertKnowledge } from '../../functions/atlas';
import {
  getAtlasPage,
  getEntityDossier,
  getWorkspaceEntities,
} from '../../functions/atlas-reading';
import { saveEntityRelation } from '../../functions/atlas-relations';
import { contributeToAtlas } from '../../functions/atlas-writing';
import { clockOf } from '../today';
import { from, idFrom, lines, oneLine, tool, workspace_id } from '../tool';

const entity_id = idFrom('list_entities');
const contribution_id = idFrom('read_entity');
const text = z.string().max(20_000);

const told = ({ id, canonical_name, type }: KnowledgeEntity) =>
  `entity_id ${id} (${type}): ${oneLine(canonical_name)}`;

export const atlasTools = [
  tool({
    name: 'list_entities',
    title: 'Ver el Atlas',
    description: 'Las personas, organizaciones, proyectos y temas que el workspace conoce.',
    input: {
      workspace_id,
      name: z.string().max(200).optional().describe('Parte del nombre que se busca.'),
      type: z.enum(entityTypes).optional(),
      from,
    },
    does: 'reads',
    async run(visit, { workspace_id, name = '', type, from }) {
      const all = await getWorkspaceEntities.runFor(visit, { workspace_id });
      const found = all.filter(
        (entity) =>
          (!type || entity.type === type) &&
          [entity.canonical_name, ...(entity.aliases ?? [])].some((each) =>
            plegar(each).includes(plegar(name.trim())),
          ),
      );
      return lines(
        found,
        from,
        (entity) => `- ${told(entity)}`,
        'No hay nadie ni nada con ese nombre.',
      );
    },
  }),

  tool({
    name: 'read_entity',
    title: 'Leer sobre alguien o algo',
    description:
      'Todo lo que el workspace sabe de una persona, organización, proyecto o tema: su artículo, sus relaciones, y las notas, tareas, documentos y reuniones en que aparece.',
    input: { workspace_id, entity_id },
    does: 'reads',
    async run(visit, input) {
      const { page, aportes = [] } = await getAtlasPage.runFor(visit, input);
      const dossier = await getEntityDossier.runFor(visit, input);
      const at = await clockOf(visit);
      const { workspace_id } = input;
      const all = await getWorkspaceEntities.runFor(visit, { workspace_id });
      const byId = new Map(all.map((entity) => [Number(entity.id), entity]));
      const nameOf = (id: number) => oneLine(byId.get(id)?.canonical_name) || `entity_id ${id}`;
      const own = byId.get(input.entity_id);
      const part = (title: string, list: readonly string[]) =>
        list.length > 0 ? [`## ${title}`, list.map((line) => `- ${line}`).join('\n')] : [];
      return [
        `# ${nameOf(input.entity_id)}`,
        ...[own?.description, own?.context, page?.body_md].filter(Boolean),
        ...part(
          'Aportes',
          aportes.map(
            ({ id, tipo, texto }) => `contribution_id ${id} (${tipo}): ${oneLine(texto)}`,
          ),
        ),
        ...part(
          'Relaciones',
          dossier.relations.flatMap(
            ({ from_entity_id: from, to_entity_id: to, relation_type: type }, at, all) => {
              if (type !== 'client') return `${nameOf(from)} → ${nameOf(to)} (${type})`;
              // It is stored in both directions, that of whoever provides first.
              const isSecond = all
                .slice(0, at)
                .some((one) => one.from_entity_id === to && one.to_entity_id === from);
              return isSecond ? [] : `${nameOf(to)} es cliente de ${nameOf(from)} (client)`;
            },
          ),
        ),
        ...part(
          'Tareas',
          dossier.tasks.map(
            ({ id, title, status }) => `task_id ${id} (${status}): ${oneLine(title)}`,
          ),
        ),
        ...part(
          'Decisiones',
          dossier.definitions.map(({ date, title }) => `${date}: ${oneLine(title)}`),
        ),
        ...part(
          'Reuniones',
          dossier.meetings.map(
            ({ id, name, date }) => `recap_id ${id}, ${date ? at(date) : ''}: ${oneLine(name)}`,
          ),
        ),
        ...part(
          'Documentos',
          dossier.documents.map(({ id, name }) => `document_id ${id}: ${oneLine(name)}`),
        ),
        ...part(
          'Notas del día',
          dossier.notes.map(({ date, snippet }) => `${date}: ${oneLine(snippet, 500)}`),
        ),
      ].join('\n\n');
    },
  }),

  tool({
    name: 'create_entity',
    title: 'Sumar al Atlas',
    description:
      'Suma una persona, organización, proyecto o tema al Atlas. Lo que ya existe con ese nombre no se repite.',
    input: { workspace_id, name: z.string().min(1).max(300), type: z.enum(entityTypes) },
    does: 'adds',
    async run(visit, { workspace_id, name, type }) {
      const entities = [{ canonical_name: name, type }];
      const [entity] = await upsertKnowledge.runFor(visit, { workspace_id, entities });
      return entity ? `Está en el Atlas: ${told(entity)}` : 'No se sumó nada.';
    },
  }),

  tool({
    name: 'update_entity',
    title: 'Cambiar algo del Atlas',
    description: 'Cambia sólo lo que se manda de una persona, organización, proyecto o tema.',
    input: {
      workspace_id,
      entity_id,
      type: z.enum(entityTypes).optional(),
      description: text.optional().describe('Qué es, en una frase.'),
      context: text.optional().describe('Lo que conviene saber.'),
    },
    does: 'changes',
    async run(visit, { entity_id: id, ...input }) {
      return `Quedó así: ${told(await updateKnowledgeEntity.runFor(visit, { ...input, id }))}`;
    },
  }),

  tool({
    name: 'contribute_to_entity',
    title: 'Aportar a un artículo del Atlas',
    description:
      'Deja dicho algo para el artículo de una persona, organización, proyecto o tema: qué es, una conclusión o una corrección. El artículo se escribe de nuevo más tarde.',
    input: {
      workspace_id,
      entity_id,
      kind: z.enum(TIPOS_DE_APORTE),
      text: z.string().min(1).max(5000),
      replaces: contribution_id.optional().describe('El aporte que este reemplaza.'),
    },
    does: 'adds',
    async run(visit, { kind: tipo, text: texto, ...input }) {
      const given = { ...input, action: 'add', tipo, texto } as const;
      const { id } = await contributeToAtlas.runFor(visit, given);
      return `Quedó: contribution_id ${id}.`;
    },
  }),

  tool({
    name: 'withdraw_contribution',
    title: 'Retirar un aporte',
    description: 'Retira un aporte a un artículo del Atlas que ya no vale.',
    input: { workspace_id, entity_id, contribution_id },
    does: 'changes',
    async run(visit, input) {
      await contributeToAtlas.runFor(visit, { ...input, action: 'retire' });
      return 'El aporte quedó retirado.';
    },
  }),

  tool({
    name: 'relate_entities',
    title: 'Relacionar dentro del Atlas',
    description: 'Guarda qué tienen que ver dos del Atlas. Con "hierarchy", uno es parte del otro.',
    input: {
      workspace_id,
      from_entity_id: entity_id,
      to_entity_id: entity_id.describe(
        'Lo da list_entities. Con "hierarchy", el que contiene; con "client", el cliente.',
      ),
      relation_type: z.enum(relationTypes).default('hierarchy'),
    },
    does: 'adds',
    async run(visit, input) {
      await saveEntityRelation.runFor(visit, input);
      return 'La relación quedó guardada.';
    },
  }),
];
