import { type Context, Hono } from 'hono';
import { getCookie } from 'hono/cookie';
import { sql } from '../database/sql';
import { Refusal, refuse } from '../refusal';
import type { Services } from '../services';
import { ToolError } from '../tools/ask';
import { confirmationPage } from './confirmationPage';
import { BROWSER_COOKIE, isOwnBrowser, type Journey, readJourney } from './journey';

/** A service where people allow this server to work in their name. */
export interface ConsentService {
  /** As people know it. */
  name: string;
  /** Keeps what somebody allowed. Fails with a sentence for them. */
  finish(services: Services, begun: Journey, code: string): Promise<void>;
  /** What the browser sees in the end. */
  end(context: Context, services: Services, ended: Ended): Response | Promise<Response>;
}

export interface Ended {
  /** A sentence, or the service's own word. */
  error: string | null;
  /** It isn't the browser that began: a desktop application waits for this one. */
  isElsewhere: boolean;
}

/** Back to the application, whose page tells the one that waits. */
export const endingOnPage =
  (service: string): ConsentService['end'] =>
  (context, { settings }, { error }) => {
    const outcome = { [`${service}_oauth`]: error ? 'error' : 'ok', ...(error && { error }) };
    return context.redirect(`${settings.publicUrl}/?${new URLSearchParams(outcome)}`, 303);
  };

const LAPSED = 'La conexión venció. Empezá de nuevo.';

/** Where services send people back to. The page that opens then tells the one that waits. */
export function consentRoutes(
  services: Services,
  offered: Readonly<Record<string, ConsentService>>,
): Hono {
  const routes = new Hono();
  const serviceOf = (name: string) =>
    Object.hasOwn(offered, name) && offered[name] ? offered[name] : refuse(404, 'No existe.');

  routes.get('/:service', async (context) => {
    const name = context.req.param('service');
    const service = serviceOf(name);
    const { state, code, error } = context.req.query();
    const begun = readJourney(services, state);
    const isElsewhere = !(begun && isOwnBrowser(begun, getCookie(context, BROWSER_COOKIE)));
    const end = (sentence: string) =>
      service.end(context, services, { error: sentence, isElsewhere });
    if (begun?.service !== name) return end(LAPSED);
    if (!code) return end(error || 'access_denied');
    if (isElsewhere) {
      // Whoever was sent a link must not hand their account to the workspace of somebody else.
      const { email } = await services.db.one<{ email: string }>(sql`
        select email from users where id = ${begun.userId}`);
      const asked = { service: service.name, email, state: state ?? '', code };
      return context.html(confirmationPage(asked), 200, {
        'cache-control': 'no-store',
        'content-security-policy':
          "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'none'",
      });
    }
    return service.end(context, services, {
      error: await finished(name, state, code),
      isElsewhere,
    });
  });

  routes.post('/:service', async (context) => {
    const name = context.req.param('service');
    const service = serviceOf(name);
    // The page with the question is the only one that may answer it.
    if (context.req.header('origin') !== new URL(services.settings.publicUrl).origin) {
      return refuse(403, 'La conexión se confirma en la página que la pregunta.');
    }
    const { state, code } = await context.req.parseBody();
    const error = await finished(name, `${state}`, `${code}`);
    return service.end(context, services, { error, isElsewhere: true });
  });

  async function finished(name: string, state: string | undefined, code: string) {
    const begun = readJourney(services, state);
    if (begun?.service !== name) return LAPSED;
    try {
      await serviceOf(name).finish(services, begun, code);
      return null;
    } catch (error) {
      const isTold = error instanceof ToolError || error instanceof Refusal;
      if (!isTold) console.error(`[consent] ${name}:`, error);
      return isTold ? error.message : 'No se pudo completar la conexión.';
    }
  }
  return routes;
}
