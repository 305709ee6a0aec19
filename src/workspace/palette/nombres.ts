import { queryOptions } from '@tanstack/react-query';
import { callForData } from '../../backend/calls/request';

/** Everything that a workspace holds, by name. What was read before shows until the new answer is there. */
export const nombresDe = (workspaceId: string, getToken: () => string | null) =>
  queryOptions({
    queryKey: ['palette-names', workspaceId],
    queryFn: async () => {
      const fields = { workspace_id: workspaceId };
      const names = await callForData('palette-names', fields, getToken(), 'GET');
      if (!names) throw new Error('palette-names answered nothing');
      return names;
    },
    staleTime: 0,
  });
