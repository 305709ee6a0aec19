import { Hono } from 'hono';
import { getCookie } from 'hono/cookie';
import type { Herramienta } from '../../src/records/task';
import { HERRAMIENTAS } from '../../src/records/taskReadOnly';
import { sql } from '../database/sql';
import { Refusal, refuse } from '../refusal';
import type { Services } from '../services';
import { ToolError } from './ask';
import { confirmationPage } from './confirmationPage';
import { BROWSER_COOKIE, finishConnection, isOwnBrowser, readJourney } from './connecting';

/** Where ClickUp and Jira send people back to. The page that opens then tells the one that waits. */
export function toolRoutes(services: Services): Hono {
  const routes = new Hono();

  routes.get('/:tool', async (context) => {
    const tool = toolOf(context.req.param('tool'));
    const { state, code, error } = context.req.query();
    const begun = readJourney(services, state);
    if (!begun || begun.tool !== tool) {
      return context.redirect(backWith(services, tool, 'La conexión venció. Empezá de nuevo.'));
    }
    if (!code) return context.redirect(backWith(services, tool, error || 'access_denied'));
    if (!isOwnBrowser(begun, getCookie(context, BROWSER_COOKIE))) {
      // Whoever was sent a link must not hand their account to the workspace of somebody else.
      const { email } = await services.db.one<{ email: string }>(sql`
        select email from users where id = ${begun.userId}`);
      return context.html(confirmationPage({ tool, email, state: state ?? '', code }), 200, {
        'cache-control': 'no-store',
        'content-security-policy':
          "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'none'",
      });
    }
    return context.redirect(await finished(tool, state, code));
  });

  routes.post('/:tool', async (context) => {
    const tool = toolOf(context.req.param('tool'));
    // The page with the question is the only one that may answer it.
    if (context.req.header('origin') !== new URL(services.settings.publicUrl).origin) {
      return refuse(403, 'La conexión se confirma en la página que la pregunta.');
    }
    const { state, code } = await context.req.parseBody();
    return context.redirect(await finished(tool, `${state}`, `${code}`), 303);
  });

  async function finished(tool: Herramienta, state: string | undefined, code: string) {
    const begun = readJourney(services, state);
    if (begun?.tool !== tool) {
      return backWith(services, tool, 'La conexión venció. Empezá de nuevo.');
    }
    try {
      await finishConnection(services, begun, code);
      return backWith(services, tool, null);
    } catch (error) {
      const isTold = error instanceof ToolError || error instanceof Refusal;
      if (!isTold) console.error(`[tools] connecting ${tool}:`, error);
      const sentence = isTold ? error.message : 'No se pudo completar la conexión.';
      return backWith(services, tool, sentence);
    }
  }
  return routes;
}

const toolOf = (name: string): Herramienta =>
  HERRAMIENTAS.find((tool) => tool === name) ?? refuse(404, 'No existe.');

function backWith({ settings }: Services, tool: Herramienta, error: string | null): string {
  const outcome: Record<string, string> = error
    ? { [`${tool}_oauth`]: 'error', error }
    : { [`${tool}_oauth`]: 'ok' };
  return `${settings.publicUrl}/?${new URLSearchParams(outcome)}`;
}
