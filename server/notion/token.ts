import { z } from 'zod';
import { seal, unseal } from '../auth/sealing';
import { refuse } from '../refusal';
import type { Services } from '../services';

const SEAL = 'notion';
const PREFIX = 'qvn_';
const HOUR = 3_600_000;

const sealed = z.object({ token: z.string(), until: z.number() });

/** What travels in an address, where others may read it: good for an hour, and on this server alone. */
export const sealNotionToken = ({ secrets }: Services, token: string): string =>
  PREFIX + seal(secrets, SEAL, JSON.stringify({ token, until: Date.now() + HOUR }));

/** The token itself. One that somebody typed comes as it is. */
export function notionTokenOf({ secrets }: Services, given: string): string {
  if (!given.startsWith(PREFIX)) return given;
  try {
    const { token, until } = sealed.parse(
      JSON.parse(unseal(secrets, SEAL, given.slice(PREFIX.length))),
    );
    if (until > Date.now()) return token;
  } catch {
    // It wasn't sealed here.
  }
  return refuse(400, 'La conexión con Notion venció. Conectalo de nuevo.');
}
