import { traducir } from '../../i18n';
import { BUILD_ID, WEB_VERSION } from '../../platform/build';
import { breadcrumbs, visit } from './breadcrumbs';
import {
  describeDevice,
  describeNetwork,
  describeStorage,
  describeTiming,
  detectRuntime,
} from './environment';
import { redactSecrets } from './redact';

/** What only the screens know. Everything is optional. */
export interface DiagnosticContext {
  user?: {
    id?: string;
    email?: string | null;
    first_name?: string | null;
    last_name?: string | null;
    full_name?: string | null;
    created_at?: string | null;
  } | null;
  workspace?: {
    id?: string;
    name?: string | null;
    role?: string | null;
    member_count?: number | null;
  } | null;
  flags?: object | null;
  theme?: string | null;
  language?: string | null;
}

export type DiagnosticReport = Awaited<ReturnType<typeof buildDiagnosticReport>>;

/** A redacted snapshot of this visit, for a person's problem report. */
export async function buildDiagnosticReport(context: DiagnosticContext = {}) {
  const now = Date.now();
  const uptimeMs = now - visit.startedAt;
  return {
    reportedAt: new Date(now).toISOString(),
    session: {
      id: visit.id,
      startedAt: new Date(visit.startedAt).toISOString(),
      uptimeMs,
      uptimeHuman: formatUptime(uptimeMs),
      url: redactSecrets(location.href),
      referrer: redactSecrets(document.referrer) || null,
      visibility: document.visibilityState,
    },
    app: {
      version: WEB_VERSION,
      build: BUILD_ID,
      runtime: detectRuntime(),
      language: context.language ?? null,
      theme: context.theme ?? null,
    },
    user: describeUser(context.user),
    workspace: describeWorkspace(context.workspace),
    flags: context.flags ?? null,
    device: describeDevice(),
    network: describeNetwork(),
    timing: describeTiming(),
    storage: await describeStorage(),
    breadcrumbs: copyOfBreadcrumbs(),
  };
}

function describeUser(user: DiagnosticContext['user']) {
  if (!user) return null;
  const name = [user.first_name, user.last_name].filter(Boolean).join(' ');
  return {
    id: user.id ?? null,
    email: user.email ?? null,
    name: name || user.full_name || null,
    createdAt: user.created_at ?? null,
  };
}

function describeWorkspace(workspace: DiagnosticContext['workspace']) {
  if (!workspace) return null;
  return {
    id: workspace.id ?? null,
    name: workspace.name ?? null,
    role: workspace.role ?? null,
    memberCount: workspace.member_count ?? null,
  };
}

function copyOfBreadcrumbs() {
  const { console, network, routes, actions, events, crashes } = breadcrumbs;
  return {
    console: console.all(),
    network: network.all(),
    routes: routes.all(),
    actions: actions.all(),
    events: events.all(),
    crashes: crashes.all(),
  };
}

export function formatUptime(ms: number): string {
  const seconds = Math.round(ms / 1000);
  if (seconds < 60) return `${seconds}s`;
  const minutes = Math.floor(seconds / 60);
  if (minutes < 60) return `${minutes}m ${seconds % 60}s`;
  return `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
}

type Breadcrumbs = Partial<Record<keyof typeof breadcrumbs, readonly unknown[]>>;
type WithBreadcrumbs = { breadcrumbs?: Breadcrumbs };

const MOST_BYTES = 409_600;
const FEWEST_LINES = 20;

/** A copy that drops the oldest console lines until it fits, or until only the last few are left. */
export function trimDiagnosticReport<Report extends WithBreadcrumbs>(
  report: Report,
  mostBytes = MOST_BYTES,
) {
  const lines = [...(report.breadcrumbs?.console ?? [])];
  const kept: Breadcrumbs & { consoleTruncated?: number } = {
    ...report.breadcrumbs,
    console: lines,
  };
  const trimmed = { ...report, breadcrumbs: kept };
  while (lines.length > FEWEST_LINES && byteLength(trimmed) > mostBytes) {
    const dropped = Math.max(10, Math.ceil(lines.length * 0.15));
    lines.splice(0, dropped);
    kept.consoleTruncated = (kept.consoleTruncated ?? 0) + dropped;
  }
  return trimmed;
}

const byteLength = (report: object) => new TextEncoder().encode(JSON.stringify(report)).length;

/** The report in one line, for the screen that shows it. */
export function summarizeDiagnosticReport({ breadcrumbs: kept }: WithBreadcrumbs): string {
  return [
    `${kept?.console?.length ?? 0} ${traducir('líneas de consola')}`,
    `${kept?.network?.length ?? 0} ${traducir('requests con problema')}`,
    `${kept?.actions?.length ?? 0} ${traducir('acciones')}`,
    `${kept?.routes?.length ?? 0} ${traducir('cambios de pantalla')}`,
    `${kept?.crashes?.length ?? 0} ${traducir('crashes')}`,
  ].join(' · ');
}
