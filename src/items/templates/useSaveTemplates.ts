import { updateWorkspace } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import type { DocTemplate, WorkspaceSettings } from '../../records/workspace';
import { cambioOptimista } from '../../ui/kit/notices/cambioOptimista';

/** The lists of templates that a workspace keeps. */
type TemplateList = Extract<keyof WorkspaceSettings, `${'recap' | 'doc'}_templates`>;

/** What the selected workspace is set to. */
export function useWorkspaceSettings(): WorkspaceSettings | undefined {
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  return userWorkspaces.find(({ id }) => id === selectedWorkspaceId)?.settings;
}

/** Keeps a list of templates in the selected workspace. Answers whether the server has it. */
export function useSaveTemplates(list: TemplateList, error: string) {
  const { getToken } = useAuth();
  const { selectedWorkspaceId: id, patchWorkspaceSettings } = useWorkspace();
  const before = useWorkspaceSettings()?.[list];

  return async function save(templates: DocTemplate[]): Promise<boolean> {
    if (!id) return false;
    const outcome = await cambioOptimista({
      aplicar: () => patchWorkspaceSettings(id, { [list]: templates }),
      guardar: async () => {
        const changes = {
          settings: { [list]: templates },
          settings_base: { [list]: before ?? [] },
        };
        const saved = await updateWorkspace(id, changes, getToken());
        if (saved) patchWorkspaceSettings(id, { [list]: saved.settings[list] });
      },
      deshacer: () => patchWorkspaceSettings(id, { [list]: before }),
      error,
    });
    return outcome.ok;
  };
}
