import { ensureEntities } from '../atlas/entities';
import type { TestServer } from './server';

/** The id of the entity with this name, made where there is none. */
export async function entity(
  server: TestServer,
  workspaceId: string,
  name: string,
  type = 'person',
): Promise<number> {
  const given = [{ canonical_name: name, type }];
  const { ids } = await ensureEntities(server.services.db, { workspaceId, userId: null }, given);
  const [id] = ids;
  if (id === undefined) throw new Error(`No entity ${name}`);
  return id;
}
