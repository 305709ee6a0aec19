import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import { hashOf } from '../auth/oneTime';
import { seal, unseal } from '../auth/sealing';
import type { Services } from '../services';

const SEAL = 'consent';
const MINUTES = 30;

/** The browser that began a journey is known by it when it comes back. */
export const BROWSER_COOKIE = 'qv_consent';

/** What the server wants to know again when somebody comes back from a service; it travels along, sealed. */
const journey = z.object({
  service: z.string(),
  userId: z.string(),
  /** Null for the person's own account. */
  workspaceId: z.string().nullable(),
  browser: z.string(),
  until: z.number(),
});
export type Journey = z.infer<typeof journey>;

/** Answers the state that a service hands back, and what the browser is to keep meanwhile. */
export function beginJourney(
  { secrets }: Services,
  asked: Pick<Journey, 'service' | 'userId' | 'workspaceId'>,
): { state: string; browser: string } {
  const browser = randomBytes(24).toString('base64url');
  const begun = { ...asked, browser: hashOf(browser), until: Date.now() + MINUTES * 60_000 };
  return { state: seal(secrets, SEAL, JSON.stringify(begun satisfies Journey)), browser };
}

export function readJourney({ secrets }: Services, state: string | undefined): Journey | null {
  try {
    const begun = journey.parse(JSON.parse(unseal(secrets, SEAL, state ?? '')));
    return begun.until > Date.now() ? begun : null;
  } catch {
    return null;
  }
}

export const isOwnBrowser = ({ browser }: Journey, cookie: string | undefined): boolean =>
  cookie !== undefined && hashOf(cookie) === browser;

/** Tells a page where the journey begins. */
export function journeyReply({ settings }: Services, url: string, browser: string): Response {
  const cookie = `${BROWSER_COOKIE}=${browser}; Path=/auth/v1; Max-Age=${MINUTES * 60}; HttpOnly; SameSite=Lax`;
  const isSecure = settings.publicUrl.startsWith('https:');
  return Response.json(
    { success: true, data: { url }, url },
    { headers: { 'set-cookie': isSecure ? `${cookie}; Secure` : cookie } },
  );
}
