import { trackFeature } from '../../backend/analytics';
import { authFetch, functionRequest, type ServerReply } from '../../backend/caller';
import {
  buildDiagnosticReport,
  type DiagnosticContext,
  trimDiagnosticReport,
} from '../../backend/diagnostics';
import { type Adjunto, MAX_ADJUNTOS } from './adjuntos';

export type Tipo = 'bug' | 'idea' | 'consulta';
export type Gravedad = 'bloqueante' | 'alta' | 'media' | 'baja';

/** What a person fills in. What a change of kind hides stays as it is. */
export interface Formulario {
  kind: Tipo;
  title: string;
  severity: Gravedad;
  /** Empty where the person can't tell. */
  area: string;
  description: string;
  steps: string;
  expected: string;
  actual: string;
}

export const SIN_LLENAR: Omit<Formulario, 'kind'> = {
  title: '',
  severity: 'media',
  area: '',
  description: '',
  steps: '',
  expected: '',
  actual: '',
};

export type Diagnostico = Awaited<ReturnType<typeof diagnosticar>>;

/** What the page tells about itself, as it is sent. */
export async function diagnosticar(context: DiagnosticContext) {
  return trimDiagnosticReport(await buildDiagnosticReport(context));
}

export interface ReporteDeBugPayload extends Omit<Formulario, 'area'> {
  area: string | null;
  workspace_id: string | null;
  diagnostics: Diagnostico | null;
  attachments: Adjunto[];
}

interface Resto {
  workspaceId: string | null;
  diagnostico: Diagnostico | null;
  adjuntos: readonly Adjunto[];
}

export function payloadDe(
  formulario: Formulario,
  { workspaceId, diagnostico, adjuntos }: Resto,
): ReporteDeBugPayload {
  return {
    ...formulario,
    severity: formulario.kind === 'bug' ? formulario.severity : 'baja',
    area: formulario.area || null,
    workspace_id: workspaceId,
    diagnostics: diagnostico,
    attachments: adjuntos.slice(0, MAX_ADJUNTOS),
  };
}

/** What became of a report: a ticket, or why there is none. Null where the server makes no tickets. */
export interface Recibo {
  jira?: { key?: string; url?: string } | null;
  warning?: string | null;
}

/** Only an answer that says so counts as received: pages of others answer 200 to anything. */
export async function enviarReporte(
  payload: ReporteDeBugPayload,
  token: string | null,
): Promise<Recibo> {
  trackFeature('report-bug', { action: 'backend', method: 'POST' });
  const [url, init] = functionRequest('report-bug', payload, 'POST');
  const response = await authFetch(url, token, init);
  const reply: ServerReply<Recibo> | null = await response.json().catch(() => null);
  if (response.ok && reply?.success === true) return reply.data ?? {};
  throw new Error(reply?.error || (response.ok ? '' : `HTTP ${response.status}`));
}
