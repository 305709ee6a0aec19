export { rememberedAmong } from './remembered';
export type { WorkspaceContextValue, WorkspaceData } from './types';
export { useMayIn, useWorkspacesWhere } from './useMayIn';
export { useSectionHost } from './useSectionHost';
export { useWorkspace } from './WorkspaceContext';
export { WorkspaceProvider } from './WorkspaceProvider';
