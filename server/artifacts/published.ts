import type { PublishedArtifact } from '../../src/records/publication';
import { sql } from '../database/sql';
import type { Services } from '../services';
import { signedAddress } from '../storage/signing';
import { addressOf } from './store';

/** What its link shows of an artifact: neither its versions nor where it came from. */
export async function publishedArtifact(
  services: Services,
  request: Request,
  slug: string,
): Promise<PublishedArtifact | null> {
  const found = await services.db.maybe<Omit<PublishedArtifact, 'src' | 'kind'> & { path: string }>(
    sql`
      select name, tipo, updated_at, path from publications
      join artifacts on id = item_id
      join artifact_versions on artifact_id = id and n = version_actual
      where slug = ${slug} and is_public and kind = 'artifact'`,
  );
  if (!found) return null;
  const { path, ...artifact } = found;
  const src = signedAddress(services, request, addressOf(services, path));
  return { kind: 'artifact', ...artifact, src };
}
