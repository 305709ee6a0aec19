import { type Act, puede } from '../../records/roles';
import { useWorkspace } from './WorkspaceContext';

/** Whether the person may do this in a workspace. In one that isn't theirs, or isn't known yet, no. */
export function useMayIn(workspaceId: string | null | undefined, act: Act): boolean {
  const { userWorkspaces } = useWorkspace();
  return puede(userWorkspaces.find(({ id }) => id === workspaceId)?.role, act);
}

/** The workspaces in which the person may do this. */
export const useWorkspacesWhere = (act: Act) =>
  useWorkspace().userWorkspaces.filter(({ role }) => puede(role, act));
