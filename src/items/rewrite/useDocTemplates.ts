import { updateWorkspace } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { type DocKind, docTemplatesFor } from '../../records/docTemplates';
import type { DocTemplate } from '../../records/workspace';
import { cambioOptimista } from '../../ui/kit/notices/cambioOptimista';

/** The kinds of document that the selected workspace offers, and how its own ones are kept. */
export function useDocTemplates() {
  const { getToken } = useAuth();
  const { userWorkspaces, selectedWorkspaceId: id, patchWorkspaceSettings } = useWorkspace();
  const settings = userWorkspaces.find((workspace) => workspace.id === id)?.settings;
  const kinds = docTemplatesFor(settings);

  async function save(own: readonly DocTemplate[]): Promise<boolean> {
    if (!id) return false;
    const before = settings?.doc_templates;
    const doc_templates = own.map(({ id, label, structure, instruction, emoji }) => ({
      ...{ id, label, structure, instruction, emoji },
    }));
    const outcome = await cambioOptimista({
      aplicar: () => patchWorkspaceSettings(id, { doc_templates }),
      guardar: () => updateWorkspace(id, { settings: { doc_templates } }, getToken()),
      deshacer: () => patchWorkspaceSettings(id, { doc_templates: before }),
      error: traducir('No se pudo guardar el tipo de documento.'),
    });
    return outcome.ok;
  }

  const own = kinds.filter((kind): kind is DocKind & DocTemplate => kind.custom === true);
  return { kinds, own, save };
}
