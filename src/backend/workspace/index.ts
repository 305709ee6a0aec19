export type { ListState, SaveResult, WorkspaceContextValue, WorkspaceData } from './types';
export { useWorkspace } from './WorkspaceContext';
export { WorkspaceProvider } from './WorkspaceProvider';
