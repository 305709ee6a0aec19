import { Hono } from 'hono';
import { compress } from 'hono/compress';
import { cors } from 'hono/cors';
import { etag } from 'hono/etag';
import { TODO_ENCENDIDO } from '../src/records/flags';
import { applicationFile } from './application';
import { noteCallerAddress } from './auth/callerAddress';
import { discoveryRoutes } from './auth/discovery';
import { authRoutes } from './auth/routes';
import { limitBodies } from './bodies';
import { CALENDAR_CONSENTS } from './calendar/outside/consent';
import { publishedCalendar } from './calendar/publishing';
import { whatsAppRoutes } from './chat/whatsappNews';
import { consentRoutes } from './consent/routes';
import { notionRoutes } from './notion/routes';
import { broadcastOverHttp } from './realtime/overHttp';
import { Refusal, refusalReply } from './refusal';
import { callFunction, loadFunctions } from './registry';
import { restRoutes } from './rest/routes';
import type { Services } from './services';
import { storageRoutes } from './storage/routes';
import { TOOL_CONSENTS } from './tools/connecting';

/** The paths that the backend answers; every other one belongs to the application. */
export const backendPath =
  /^\/(functions|auth|rest|storage|realtime)\/v1(\/|$)|^\/api\/|^\/\.well-known\/(oauth-|openid-)/;

export async function createHttp(services: Services): Promise<Hono> {
  const functions = await loadFunctions();
  const http = new Hono();

  http.use('*', async (context, next) => {
    if (!backendPath.test(context.req.path)) return next();
    return cors({
      origin: new URL(services.settings.publicUrl).origin,
      allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE', 'OPTIONS'],
      allowHeaders: [
        'authorization',
        'apikey',
        'content-type',
        'x-upsert',
        'x-client-info',
        'x-supabase-api-version',
        'prefer',
        'range',
        'accept-profile',
        'content-profile',
      ],
      exposeHeaders: ['content-range'],
    })(context, next);
  });
  http.route('/storage/v1', storageRoutes(services));
  http.route('/api/whatsapp', whatsAppRoutes(services));
  http.use('*', limitBodies(services));
  http.use('*', noteCallerAddress(services.settings));

  http.all('/functions/v1/:name', ({ req }) =>
    callFunction(functions, services, req.param('name'), req.raw),
  );
  http.route('/rest/v1', restRoutes(services));
  http.post('/realtime/v1/api/broadcast', ({ req }) => broadcastOverHttp(services, req.raw));
  http.route('/auth/v1/tools', consentRoutes(services, TOOL_CONSENTS));
  http.route('/auth/v1/calendars', consentRoutes(services, CALENDAR_CONSENTS));
  http.route('/auth/v1/notion', notionRoutes(services));
  http.route('/auth/v1', authRoutes(services));
  http.route('/.well-known', discoveryRoutes(services));
  http.get('/calendars/:file{.+\\.ics}', async ({ req }) => {
    const calendar = await publishedCalendar(services, req.param('file').slice(0, -'.ics'.length));
    return new Response(calendar, { headers: { 'content-type': 'text/calendar; charset=utf-8' } });
  });
  const flags = { ...TODO_ENCENDIDO, ...services.settings.flags };
  http.get('/api/flags', () => Response.json(flags));
  http.get('*', compress(), etag(), ({ req }) =>
    backendPath.test(req.path)
      ? refusalReply(new Refusal(404, 'No existe.'), 'http')
      : applicationFile(services, req.path, req.header('accept-encoding')),
  );
  http.notFound(() => refusalReply(new Refusal(404, 'No existe.'), 'http'));
  http.onError((error) => refusalReply(error, 'http'));
  return http;
}
