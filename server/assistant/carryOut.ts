import type { PasoDelPlan, PasoHecho } from '../../src/records/assistant';
import { knownAtlas } from '../atlas/known';
import { requireFewLines, storableText } from '../documents/withLines';
import type { Visit } from '../frame';
import { addToDailyNote } from '../functions/daily-notes';
import { createDocument } from '../functions/documents';
import { createTask } from '../functions/tasks';
import { todayOf } from '../mcp/today';
import { requestIdFor } from '../once';
import { refusalOf } from '../refusal';

interface Accepted {
  workspaceId: string;
  plan: readonly PasoDelPlan[];
  requestId: string;
}

/**
 * Does each step as the person could do it by hand, and with no more rights. A plan that arrives again goes on where it
 * was. What is refused doesn't take back the steps before it, and so is told as part of the answer.
 */
export async function carryOut(
  visit: Visit,
  { workspaceId, plan, requestId }: Accepted,
): Promise<PasoHecho[]> {
  const today = await todayOf(visit);
  const done: PasoHecho[] = [];
  for (const [place, paso] of plan.entries()) {
    const { tipo, texto, hora } = paso;
    const day = paso.fecha ?? today;
    const fecha = tipo === 'renglon' ? day : paso.fecha;
    const common = { workspace_id: workspaceId, request_id: requestIdFor(`${requestId} ${place}`) };
    try {
      const { id } = await MAKE[tipo](visit, paso, common, day);
      done.push({ tipo, texto, fecha, hora, id });
    } catch (error) {
      const { code, message } = refusalOf(error, 'app-assistant');
      // Then the page sends the whole plan again.
      if (code === 'base_caida') throw error;
      done.push({ tipo, texto, fecha, hora, error: message });
    }
  }
  return done;
}

type Common = { workspace_id: string; request_id: string };

const MAKE: Record<
  PasoDelPlan['tipo'],
  (visit: Visit, paso: PasoDelPlan, common: Common, day: string) => Promise<{ id: number }>
> = {
  tarea: async (visit, { texto, detalle, fecha, hora, entidad }, common, day) => {
    const atlas = await knownAtlas(visit.services.db, common.workspace_id);
    const known = entidad && atlas.personCalled(entidad);
    return createTask.runFor(visit, {
      ...common,
      // Whom the atlas lacks is told by the title alone.
      title: entidad && !known ? `${entidad}: ${texto}` : texto,
      due_date: hora ? day : fecha,
      remind_time: hora,
      description: detalle,
      related_entities: known ? { entities: [known.canonical_name] } : null,
    });
  },
  renglon: (visit, { texto: markdown }, common, date) =>
    addToDailyNote.runFor(visit, { ...common, date, markdown }),
  documento: async (visit, { texto: name, detalle }, common) => {
    requireFewLines(detalle ?? '');
    const content = detalle ? storableText(detalle) : '';
    return createDocument.runFor(visit, { ...common, name, content });
  },
};
