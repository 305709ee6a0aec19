import type { PasoDelPlan, PasoHecho } from '../../src/records/assistant';
import { storableText } from '../documents/withLines';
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
    const { tipo, texto } = paso;
    const day = paso.fecha ?? today;
    const fecha = tipo === 'renglon' ? day : paso.fecha;
    const common = { workspace_id: workspaceId, request_id: requestIdFor(`${requestId} ${place}`) };
    try {
      const { id } = await MAKE[tipo](visit, paso, common, day);
      done.push({ tipo, texto, fecha, id });
    } catch (error) {
      const { code, message } = refusalOf(error, 'app-assistant');
      // Then the page sends the whole plan again.
      if (code === 'base_caida') throw error;
      done.push({ tipo, texto, fecha, error: message });
    }
  }
  return done;
}

type Common = { workspace_id: string; request_id: string };

const MAKE: Record<
  PasoDelPlan['tipo'],
  (visit: Visit, paso: PasoDelPlan, common: Common, day: string) => Promise<{ id: number }>
> = {
  tarea: (visit, { texto: title, detalle, fecha: due_date, entidad }, common) =>
    createTask.runFor(visit, {
      ...common,
      title,
      due_date,
      description: detalle,
      related_entities: entidad ? { entities: [entidad] } : null,
    }),
  renglon: (visit, { texto: markdown }, common, date) =>
    addToDailyNote.runFor(visit, { ...common, date, markdown }),
  documento: (visit, { texto: name, detalle }, common) =>
    createDocument.runFor(visit, {
      ...common,
      name,
      content: detalle ? storableText(detalle) : '',
    }),
};
