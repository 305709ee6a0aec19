import { useQueryClient } from '@tanstack/react-query';
import { AtlasStarterTagsCard, useAtlasStarterTags } from '../../daily/names';
import { nombresDe } from '../palette';

/** What an empty atlas could begin with. */
export function AtlasParaEmpezar({ workspaceId }: { workspaceId: string }) {
  const queries = useQueryClient();
  const starter = useAtlasStarterTags(workspaceId);
  const addEntity: typeof starter.addEntity = async (tag) => {
    await starter.addEntity(tag);
    await queries.invalidateQueries({ queryKey: nombresDe(workspaceId, () => null).queryKey });
  };
  return <AtlasStarterTagsCard starter={{ ...starter, addEntity }} />;
}
