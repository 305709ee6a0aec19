import { useState } from 'react';
import { updateWorkspace } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { useUnsentForm } from '../backend/typedText';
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
  // Others may change it while the dialog is open: it sends only what was changed in it.
  const [opened] = useState(workspace);
  const [name, setName] = useState(opened.name);
  const [use, setUse] = useState(opened.settings.ws_type ?? 'work');
  const [changed, setChanged] = useState<Partial<WorkspaceSettings>>({});
  /** The templates that those in `changed` grew from. */
  const [settings_base, setBase] = useState<WorkspaceSettings>({});
  const digests = useUnsentForm<Digests>(`digests_${workspace.id}`, AS_STORED);
  const { instructions, instructions_base } = digests.form;
  const { patchWorkspaceSettings } = useWorkspace();
  const written =
    instructions === undefined
      ? {}
      : {
          report_instructions: instructions,
          ...(instructions_base !== undefined && { instructions_base }),
        };

  const { ocupado, error, ejecutar } = useConfirmacion(async () => {
    const isRenamed = name.trim() !== opened.name;
    // Whoever may only write the templates sends nothing else.
    const isOtherUse = use !== opened.settings.ws_type && puede(workspace.role, 'administer');
    const saved = await updateWorkspace(
      workspace.id,
      {
        ...written,
        ...(isRenamed && { name: name.trim() }),
        ...(isOtherUse && { workspace_type: tipoGuardado(use) }),
        settings_base,
        settings: { ...changed, ...(isOtherUse && { ws_type: use }) },
      },
      getToken(),
    );
    if (!saved) throw new Error(traducir('No se pudo guardar el cambio.'));
    digests.forget();
    onSaved();
  }, true);

  /** Saves how texts are written with the settings that a tab keeps itself. */
  async function saveWith(others: Partial<WorkspaceSettings>) {
    const settings = { ...changed, ...others };
    await updateWorkspace(workspace.id, { ...written, settings, settings_base }, getToken());
    patchWorkspaceSettings(workspace.id, settings);
    setChanged({});
    setBase({});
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
    setInstructions: (text: string, stored: string) =>
      digests.change({ instructions: text, instructions_base: instructions_base ?? stored }),
    forgetInstructions: digests.forget,
    /** As they will be. */
    settings: { ...workspace.settings, ...changed },
    change(settings: Partial<WorkspaceSettings>) {
      setChanged((before) => ({ ...before, ...settings }));
      const lists = TEMPLATE_LISTS.filter((list) => list in settings);
      const now = Object.fromEntries(lists.map((list) => [list, workspace.settings[list] ?? []]));
      setBase((before) => ({ ...now, ...before }));
    },
    /** Something waits on a tab that isn't the one with the save. */
    isChanged: Object.keys(changed).length > 0,
    isWritten: digests.isWritten || Object.keys(changed).length > 0 || name !== opened.name,
    save: () => void ejecutar(),
  };
}

interface Digests {
  instructions: string | undefined;
  /** What they grew from. */
  instructions_base: string | undefined;
}

const AS_STORED: Digests = { instructions: undefined, instructions_base: undefined };

export type WorkspaceDraft = ReturnType<typeof useWorkspaceDraft>;
