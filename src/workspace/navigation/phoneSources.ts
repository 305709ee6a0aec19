import { type PushEvents, pluginDePushNativo } from '../../backend/push';
import { IS_NATIVE_IOS } from '../../platform/detect';
import { messageOf } from '../../platform/messageOf';
import {
  nativePlugin,
  onAppEvent,
  onPluginEvent,
  type PluginEvents,
} from '../../platform/nativeShell';
import { abrirUrlDeLaApp, abrirUrlDeWidget } from './appLinks';
import { ejecutarAccionRapida, publicarIntencion } from './intents';

type QuickActionEvents = { quickAction: { action?: string } };

interface QuickActions extends PluginEvents<QuickActionEvents> {
  /** The action that the app was started with, once. */
  consume(): Promise<{ action?: string }>;
}

/** Everything by which the phone app is asked to open something. Returns the function that stops. */
export function escucharAlTelefono(): () => void {
  const stops = [
    onAppEvent('appUrlOpen', ({ url }) => abrirUrlDeWidget(url) || abrirUrlDeLaApp(url)),
    escucharAccionesRapidas(),
    escucharAccionesDeNotificacion(),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

export function escucharAccionesRapidas(): () => void {
  const plugin = IS_NATIVE_IOS ? nativePlugin<QuickActions>('QuickActions') : null;
  if (!plugin) return () => {};
  const stop = onPluginEvent<QuickActionEvents, 'quickAction'>(
    plugin,
    'quickAction',
    ({ action }) => {
      if (ejecutarAccionRapida(action)) plugin.consume().catch(() => {});
    },
    (error) => console.warn('[appIntents] no se pudo escuchar los atajos:', messageOf(error)),
  );
  plugin.consume().then(
    ({ action }) => ejecutarAccionRapida(action),
    (error) => console.warn('[appIntents] no se pudo leer el atajo de arranque:', messageOf(error)),
  );
  return stop;
}

export const escucharAccionesDeNotificacion = (): (() => void) =>
  onPluginEvent<PushEvents, 'notificationActionPerformed'>(
    pluginDePushNativo(),
    'notificationActionPerformed',
    ({ notification }) => {
      const { body = '', data = {} } = notification ?? {};
      const reminder = data.reminder_id ?? data.reminderId;
      if (reminder) publicarIntencion({ snooze: String(reminder), texto: body });
      else if (data.url) abrirUrlDeLaApp(new URL(String(data.url), window.location.href).href);
    },
  );
