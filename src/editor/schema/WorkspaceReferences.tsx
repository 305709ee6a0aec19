import { useWorkspaceReferences } from './useWorkspaceReferences';

/** Shows nothing: it keeps the references of all texts up to date, whatever section they are in. */
export function WorkspaceReferences({ workspaceId }: { workspaceId: string | null }) {
  useWorkspaceReferences(workspaceId);
  return null;
}
