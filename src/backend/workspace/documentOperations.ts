import { messageOf } from '../../platform/messageOf';
import {
  createDocumentRequest,
  deleteDocumentRequest,
  updateDocumentRequest,
} from '../calls/documents';
import type { SaveResult, WorkspaceContextValue } from './types';
import type { WorkspaceStore } from './workspaceStore';

type Operations = Pick<
  WorkspaceContextValue,
  'createDocument' | 'updateDocument' | 'deleteDocument'
>;

/** Changes documents of the selected workspace. They answer with the error, none of them throws. */
export function documentOperations({ state, requireToken, actions }: WorkspaceStore): Operations {
  const { setError, loadWorkspaceData } = actions;

  async function save<Saved>(
    verb: 'creating' | 'updating' | 'deleting',
    operation: (workspaceId: string, token: string) => Promise<Saved>,
  ): Promise<SaveResult<Saved>> {
    const { selectedWorkspaceId } = state();
    if (!selectedWorkspaceId) {
      setError('No workspace selected');
      return { success: false };
    }
    setError(null);
    try {
      return { success: true, data: await operation(selectedWorkspaceId, requireToken()) };
    } catch (failure) {
      console.error(`Error ${verb} document:`, failure);
      const error = messageOf(failure) || `Failed to ${verb.replace('ing', 'e')} document`;
      setError(error);
      return { success: false, error };
    }
  }

  return {
    createDocument: (name, content = '') =>
      save('creating', async (workspaceId, token) => {
        const created = await createDocumentRequest(workspaceId, name, content, token);
        if (!created) throw new Error('Failed to create document');
        await loadWorkspaceData(workspaceId);
        return created;
      }),

    updateDocument: (id, name, content) =>
      save('updating', async (workspaceId, token) => {
        await updateDocumentRequest(workspaceId, id, { name, content }, token);
      }),

    deleteDocument: (id) =>
      save('deleting', async (workspaceId, token) => {
        await deleteDocumentRequest(workspaceId, id, token);
        await loadWorkspaceData(workspaceId);
      }),
  };
}
