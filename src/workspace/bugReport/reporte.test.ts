// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { traducir } from '../../i18n';
import { leerAdjuntos } from './adjuntos';
import { enviarReporte, type Formulario, payloadDe, SIN_LLENAR } from './reporte';

const lleno: Formulario = {
  ...SIN_LLENAR,
  kind: 'bug',
  title: 'Se cierra',
  severity: 'alta',
  steps: '1. Abrir',
};
const payload = payloadDe(lleno, { workspaceId: null, diagnostico: null, adjuntos: [] });

it('sends what a change of kind has hidden, but no severity of it', () => {
  expect(payload).toMatchObject({ severity: 'alta', area: null, diagnostics: null });
  const idea = payloadDe(
    { ...lleno, kind: 'idea', area: 'docs' },
    { workspaceId: 'w', diagnostico: null, adjuntos: [] },
  );
  expect(idea).toMatchObject({
    severity: 'baja',
    steps: '1. Abrir',
    area: 'docs',
    workspace_id: 'w',
  });
});

afterEach(() => vi.unstubAllGlobals());

it.each([
  ['a page of somebody else', new Response('<html>', { status: 200 }), ''],
  ['a success without saying so', Response.json({ data: {} }), ''],
  ['a refusal', Response.json({ success: false, error: 'Falta el título' }), 'Falta el título'],
  ['an error page', new Response('Bad gateway', { status: 502 }), 'HTTP 502'],
  ['a report too large', Response.json({ error: 'Muy grande' }, { status: 413 }), 'Muy grande'],
])('takes %s for a failure', async (_, response, message) => {
  vi.stubGlobal('fetch', async () => response);
  await expect(enviarReporte(payload, 'token')).rejects.toThrow(new Error(message));
});

it('answers with the ticket', async () => {
  const jira = { key: 'QV-7', url: 'https://tickets.example/QV-7' };
  vi.stubGlobal('fetch', async () => Response.json({ success: true, data: { jira } }));
  expect(await enviarReporte(payload, 'token')).toEqual({ jira });
});

const archivo = (name: string, type: string) => new File(['hola'], name, { type });

it('takes as many files as there are places, and tells what it can not take', async () => {
  const files = [
    archivo('a.txt', 'text/plain'),
    archivo('b.pdf', 'application/pdf'),
    archivo('', 'text/plain'),
    archivo('c.txt', 'text/plain'),
  ];
  const { adjuntos, error } = await leerAdjuntos(files, 3);
  expect(adjuntos).toEqual([
    { name: 'a.txt', dataUrl: 'data:text/plain;base64,aG9sYQ==' },
    { name: 'adjunto.txt', dataUrl: 'data:text/plain;base64,aG9sYQ==' },
  ]);
  expect(error).toBe(traducir('Sólo imágenes o archivos de texto.'));
  expect((await leerAdjuntos(files, 0)).error).toContain(' 4 ');
});
