import type { PasoDelPlan, PasoHecho } from '../../records/assistant';
import type { Fields } from '../contract';
import { callForData, changeForData, type Token } from './request';

/** Answers in Markdown, or what became of each step of a plan. */
export type RespuestaDelAsistente<Respuesta = string> = {
  respuestas: Respuesta[];
  entendido: boolean;
  /** What it took the request to be. */
  escuchado: string;
};

export type PlanDelAsistente = {
  /** The workspace that the plan is for, which may be another one than was asked in. */
  workspaceId: string;
  como: string;
  confianza: number;
  plan: PasoDelPlan[] | null;
};

/** Whether this server has a model to ask. */
export async function hayAsistente(token?: Token): Promise<boolean> {
  const state = await callForData('assistant-state', {}, token, 'GET');
  return state?.disponible === true;
}

export async function preguntarAlAsistente(
  request: { texto?: string; botonId?: number | string | null; fijo?: boolean; auto?: boolean },
  workspaceId: string,
  token?: Token,
): Promise<RespuestaDelAsistente> {
  const { texto, botonId, fijo, auto } = request;
  const asked = botonId
    ? { boton_id: botonId }
    : { texto, fijo: fijo || undefined, auto: auto || undefined };
  // Buttons are another server's: this one says that the request is missing.
  const fields = { ...asked, workspace_id: workspaceId } as Fields<'app-assistant'>;
  const reply = await callForData('app-assistant', fields, token);
  const data = (reply ?? {}) as Partial<RespuestaDelAsistente>;
  return {
    respuestas: data.respuestas || [],
    entendido: data.entendido !== false,
    escuchado: data.escuchado || '',
  };
}

export async function planearConAsistente(
  texto: string,
  workspaceId: string,
  token?: Token,
): Promise<PlanDelAsistente> {
  type Planned = { workspace_id?: string; como?: string; confianza?: unknown; plan?: unknown };
  const fields = { texto, planear: true, workspace_id: workspaceId };
  const data = (await callForData('app-assistant', fields, token)) as Planned;
  return {
    workspaceId: data.workspace_id || workspaceId,
    como: data.como || 'actual',
    confianza: Number(data.confianza) || 0,
    plan: Array.isArray(data.plan) && data.plan.length > 0 ? data.plan : null,
  };
}

export async function aplicarPlanDelAsistente(
  plan: readonly PasoDelPlan[],
  workspaceId: string,
  token?: Token,
): Promise<RespuestaDelAsistente<PasoHecho>> {
  const fields = { aplicar: plan, workspace_id: workspaceId };
  const data = await changeForData('app-assistant', fields, token);
  return { respuestas: (data?.respuestas ?? []) as PasoHecho[], entendido: true, escuchado: '' };
}
