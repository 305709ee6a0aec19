import type { ErrorInfo } from 'react';
import { BUILD_ID, WEB_VERSION } from '../../platform/build';
import { apiConfig, REST_BASE_URL } from '../config';
import { storedUser } from '../tokens';
import { breadcrumbs } from './breadcrumbs';
import { redactAndCut, redactSecrets } from './redact';

export interface ClientError {
  message: unknown;
  stack?: string | null;
  componentStack?: string | null;
  source: 'window.onerror' | 'unhandledrejection' | 'error_boundary' | 'atajo-de-voz';
  extra?: Record<string, string>;
}

const MOST_A_PAGE = 20;

const context: { userId: string | null; workspaceId: string | null } = {
  userId: null,
  workspaceId: null,
};
const reported = new Set<string>();

export function setDiagnosticsUser(userId: string | null | undefined): void {
  context.userId = userId || null;
}

export function setDiagnosticsWorkspace(workspaceId: string | null | undefined): void {
  context.workspaceId = workspaceId || null;
}

/** Files one row for each distinct error of this page. Settles when that is done; never fails. */
export async function reportClientError(error: ClientError): Promise<void> {
  try {
    if (reported.size >= MOST_A_PAGE || isIgnorableError(error.message)) return;
    const firstFrame = error.stack?.split('\n')[1] ?? '';
    const key = `${error.message}::${firstFrame}`.slice(0, 300);
    if (reported.has(key)) return;
    reported.add(key);

    breadcrumbs.crashes.push({
      t: Date.now(),
      source: error.source,
      message: redactAndCut(error.message, 500),
      ...(error.stack && { stack: redactAndCut(error.stack, 2000) }),
    });
    await insertRow(error);
  } catch {
    // There is nobody left to tell.
  }
}

/** A plain request: reporting a failure must not wait for a library to load. */
async function insertRow(error: ClientError): Promise<void> {
  const key = apiConfig.getAnonKey();
  await fetch(`${REST_BASE_URL}/client_errors`, {
    method: 'POST',
    headers: {
      apikey: key,
      Authorization: `Bearer ${key}`,
      'Content-Type': 'application/json',
      Prefer: 'return=minimal',
    },
    body: JSON.stringify(rowOf(error)),
    keepalive: true,
  });
}

function rowOf({ message, stack, componentStack, source, extra = {} }: ClientError) {
  return {
    message: redactAndCut(message, 2000) || 'Error desconocido',
    stack: stack ? redactAndCut(stack, 8000) : null,
    component_stack: componentStack ? redactAndCut(componentStack, 8000) : null,
    source,
    url: redactSecrets(location.href),
    user_agent: navigator.userAgent,
    user_id: context.userId ?? storedUser()?.id ?? null,
    workspace_id: context.workspaceId,
    app_version: WEB_VERSION,
    extra: {
      build: BUILD_ID,
      ...Object.fromEntries(
        Object.entries(extra).map(([name, value]) => [name, redactSecrets(value)]),
      ),
    },
  };
}

const NOISE = [
  /failed to fetch|networkerror|network request failed|load failed|websocket/i,
  /err_internet_disconnected|err_network|err_connection|err_name_not_resolved/i,
  /the operation was aborted|cancelled|cancelado/i,
  /ResizeObserver loop/i,
  /^Script error\.?$/i,
  /Non-Error promise rejection captured/i,
  /(?:chrome|moz|safari|safari-web)-extension:\/\//i,
];

/** Errors that say nothing about the application: a lost connection, a browser extension. */
export function isIgnorableError(message: unknown): boolean {
  if (typeof navigator !== 'undefined' && navigator.onLine === false) return true;
  const text = String(message ?? '');
  return NOISE.some((noise) => noise.test(text));
}

/** For an error that a boundary of the screen caught. */
export function reportBoundaryError(error: unknown, info?: ErrorInfo): Promise<void> {
  const { message = String(error), stack } = error instanceof Error ? error : {};
  return reportClientError({
    message,
    stack,
    componentStack: info?.componentStack,
    source: 'error_boundary',
  });
}

/** The phone's voice shortcut runs without the page; its log tells afterwards. */
export async function reportVoiceShortcutFailure(rastro: string): Promise<void> {
  if (!rastro) return;
  await reportClientError({
    message: 'Atajo de voz: falló con la app cerrada',
    stack: rastro,
    source: 'atajo-de-voz',
    extra: { rastro },
  });
}
