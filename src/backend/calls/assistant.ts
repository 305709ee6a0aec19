import type { PasoDelPlan, PasoHecho } from '../../records/assistant';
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
  const state = await callForData<{ disponible: boolean }>('assistant-state', {}, token, 'GET');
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
  const data = await ask<Partial<RespuestaDelAsistente>>(asked, workspaceId, token);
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
  const data = await ask<Planned>({ texto, planear: true }, workspaceId, token);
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
  const data = await changeForData<{ respuestas?: PasoHecho[] }>('app-assistant', fields, token);
  return { respuestas: data?.respuestas || [], entendido: true, escuchado: '' };
}

async function ask<Data extends object>(fields: object, workspaceId: string, token: Token) {
  const body = { ...fields, workspace_id: workspaceId };
  return (await callForData<Data>('app-assistant', body, token)) ?? ({} as Partial<Data>);
}
