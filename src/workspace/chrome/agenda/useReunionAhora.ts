/** Whether an event of the workspace is under way now. */
export function useReunionAhora(_workspaceId: string | null): boolean {
  return false;
}
