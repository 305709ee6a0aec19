import { useState } from 'react';
import { updateWorkspace } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { useWorkspace } from '../backend/workspace';
import { tipoGuardado } from '../backend/workspace/kinds';
import { traducir } from '../i18n';
import { TEMPLATE_LISTS } from '../records/ownTemplates';
import { puede } from '../records/roles';
import type { WorkspaceRecord, WorkspaceSettings } from '../records/workspace';
import { useConfirmacion } from '../ui/useConfirmacion';

/** What is changed in the dialog, on any tab, and kept by its one save. */
export function useWorkspaceDraft(workspace: WorkspaceRecord, onSaved: () => void) {
  const { getToken } = useAuth();
  const [name, setName] = useState(workspace.name);
  const [use, setUse] = useState(workspace.settings.ws_type ?? 'work');
  const [changed, setChanged] = useState<Partial<WorkspaceSettings>>({});
  const [instructions, setInstructions] = useState<string>();
  const { patchWorkspaceSettings } = useWorkspace();
  const written = instructions === undefined ? {} : { report_instructions: instructions };

  const { ocupado, error, ejecutar } = useConfirmacion(async () => {
    const isNew = name.trim() !== workspace.name || use !== (workspace.settings.ws_type ?? 'work');
    // Whoever may only write the templates sends nothing else.
    const general = isNew || puede(workspace.role, 'administer');
    const saved = await updateWorkspace(
      workspace.id,
      {
        ...written,
        ...(general && { name: name.trim(), workspace_type: tipoGuardado(use) }),
        settings_base: templatesOf(workspace.settings),
        settings: { ...changed, ...(general && { ws_type: use }) },
      },
      getToken(),
    );
    if (!saved) throw new Error(traducir('No se pudo guardar el cambio.'));
    onSaved();
  }, true);

  /** Saves how texts are written with the settings that a tab keeps itself. */
  async function saveWith(others: Partial<WorkspaceSettings>) {
    const settings = { ...changed, ...others };
    const settings_base = templatesOf(workspace.settings);
    await updateWorkspace(workspace.id, { ...written, settings, settings_base }, getToken());
    patchWorkspaceSettings(workspace.id, settings);
    setChanged({});
  }

  return {
    name,
    setName,
    use,
    setUse,
    ocupado,
    error,
    saveWith,
    /** Of digests. Unless they were changed, only the server knows them. */
    instructions,
    setInstructions,
    /** As they will be. */
    settings: { ...workspace.settings, ...changed },
    change: (settings: Partial<WorkspaceSettings>) =>
      setChanged((before) => ({ ...before, ...settings })),
    /** Something waits on a tab that isn't the one with the save. */
    isChanged: Object.keys(changed).length > 0,
    save: () => void ejecutar(),
  };
}

/** As the dialog found them: others may have written some since. */
const templatesOf = (settings: WorkspaceSettings): WorkspaceSettings =>
  Object.fromEntries(TEMPLATE_LISTS.map((list) => [list, settings[list] ?? []]));

export type WorkspaceDraft = ReturnType<typeof useWorkspaceDraft>;
