import { useState } from 'react';
import { upsertKnowledge } from '../../backend/calls/atlas';
import { createWorkspace, updateWorkspace } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { type ClaseDeWorkspace, tipoGuardado } from '../../backend/workspace/kinds';
import { traducir } from '../../i18n';
import { newUuid } from '../../platform/uuid';
import type { WorkspaceRecord } from '../../records/workspace';
import { textoDeError } from '../../ui/textoDeError';
import { within } from '../within';
import {
  losQueQuedaron,
  MAX_PRIMEROS_PROYECTOS,
  primerosProyectos,
  sinLosCreados,
} from './firstProjects';

const PROJECTS_LIMIT_MS = 20_000;

export interface SetupOptions {
  /** Sets this workspace up instead of creating one. */
  existente?: WorkspaceRecord;
  /** Walks through it all and saves nothing. */
  ensayo?: { workspaceId: string };
  /** As soon as the workspace exists; the wizard still goes on. */
  onCreated?: (workspace: WorkspaceRecord) => void;
  onActualizado?: (change: { id: string; name: string }) => void;
}

/** The workspace being set up, its name, kind and first projects, and how they are saved. */
export function useWorkspaceSetup({ existente, ensayo, onCreated, onActualizado }: SetupOptions) {
  const { getToken } = useAuth();
  const [workspace, setWorkspace] = useState<WorkspaceRecord | null>(existente ?? null);
  const [name, setName] = useState(existente?.name ?? '');
  const [clase, setClase] = useState<ClaseDeWorkspace>(existente?.settings.ws_type ?? 'work');
  const [projects, setProjects] = useState<string[]>(Array(MAX_PRIMEROS_PROYECTOS).fill(''));
  const [created, setCreated] = useState<string[]>([]);
  const [requestId] = useState(newUuid);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);

  /** Both saves answer whether the wizard may go on. */
  async function saveName(): Promise<boolean> {
    const chosen = name.trim();
    if (!chosen) {
      setError(traducir('El nombre es requerido'));
      return false;
    }
    setBusy(true);
    try {
      if (ensayo) rehearse(chosen);
      else if (workspace) await update(workspace, chosen);
      else await create(chosen);
      return true;
    } catch (failure) {
      setError(textoDeError(failure, traducir('No se pudo completar. Probá de nuevo.')));
      return false;
    } finally {
      setBusy(false);
    }
  }

  function rehearse(chosen: string) {
    const record: WorkspaceRecord = {
      id: 'ensayo',
      name: chosen,
      role: 'owner',
      settings: { ws_type: clase },
      workspace_type: tipoGuardado(clase),
      member_count: 1,
      created_at: new Date().toISOString(),
    };
    if (!workspace) onCreated?.(record);
    setWorkspace(record);
  }

  async function create(chosen: string) {
    const made = await createWorkspace(chosen, tipoGuardado(clase), getToken(), requestId);
    if (!made) throw new Error(traducir('No se pudo crear el workspace.'));
    // An earlier attempt may have made it under another name.
    const fields = { name: chosen, settings: { ws_type: clase } };
    await updateWorkspace(made.id, fields, getToken()).catch((failure) =>
      console.warn('[Onboarding] no se pudo guardar ws_type:', failure.message),
    );
    const record: WorkspaceRecord = {
      ...made,
      name: chosen,
      role: made.role ?? 'owner',
      settings: { ...made.settings, ws_type: clase },
    };
    setWorkspace(record);
    onCreated?.(record);
  }

  async function update(current: WorkspaceRecord, chosen: string) {
    if (chosen === current.name && clase === current.settings.ws_type) return;
    const fields = {
      name: chosen,
      workspace_type: tipoGuardado(clase),
      settings: { ws_type: clase },
    };
    await updateWorkspace(current.id, fields, getToken());
    setWorkspace({
      ...current,
      name: chosen,
      settings: { ...current.settings, ws_type: clase },
    });
    onActualizado?.({ id: current.id, name: chosen });
  }

  async function saveProjects(): Promise<boolean> {
    const missing = sinLosCreados(primerosProyectos(projects), created);
    if (missing.length === 0 || !workspace) return true;
    if (ensayo) {
      setCreated([...created, ...missing]);
      return true;
    }
    setBusy(true);
    try {
      const entities = missing.map((project) => ({
        canonical_name: project,
        type: 'project' as const,
      }));
      const sent = upsertKnowledge(workspace.id, entities, getToken());
      const confirmed = losQueQuedaron(missing, await within(PROJECTS_LIMIT_MS, 'timeout', sent));
      setCreated([...created, ...confirmed]);
      if (confirmed.length === missing.length) return true;
    } catch (failure) {
      console.warn('[Onboarding] proyectos:', failure);
    } finally {
      setBusy(false);
    }
    setError(traducir('No se pudieron crear los proyectos.'));
    return false;
  }

  return {
    workspace,
    name,
    clase,
    projects,
    created,
    busy,
    error,
    setName(next: string) {
      setName(next);
      setError(null);
    },
    setClase,
    setProject(index: number, text: string) {
      setProjects(projects.with(index, text));
    },
    clearError: () => setError(null),
    saveName,
    saveProjects,
  };
}

export type WorkspaceSetup = ReturnType<typeof useWorkspaceSetup>;
