/**
 * The shell of the phone and tablet app puts one object on the window before the page's own code
 * runs. Its plugins are plain objects whose operations answer promises.
 */
export interface NativeShell {
  readonly platform: 'ios' | 'android';
  readonly plugins: Readonly<Record<string, object | undefined>>;
}

interface PluginListener {
  remove(): Promise<void> | void;
}

/** What every plugin that sends events offers beside its own operations. */
export interface PluginEvents<Events extends Record<string, unknown>> {
  addListener<Name extends keyof Events>(
    event: Name,
    handler: (detail: Events[Name]) => void,
  ): Promise<PluginListener> | PluginListener;
}

declare global {
  interface Window {
    quorvanelleShell?: NativeShell;
  }
}

export function nativeShell(): NativeShell | null {
  return (typeof window !== 'undefined' && window.quorvanelleShell) || null;
}

/** A plugin of the native shell by its name, or null where the shell doesn't offer it. */
export function nativePlugin<Plugin extends object>(name: string): Plugin | null {
  return (nativeShell()?.plugins[name] as Plugin | undefined) ?? null;
}

/** Listens to a plugin, if there is one. Returns the function that stops. */
export function onPluginEvent<Events extends Record<string, unknown>, Name extends keyof Events>(
  plugin: PluginEvents<Events> | null,
  event: Name,
  handler: (detail: Events[Name]) => void,
  onFailure: (error: unknown) => void = () => {},
): () => void {
  const add = async () => plugin?.addListener(event, handler);
  const listener = add().catch((error) => {
    onFailure(error);
    return undefined;
  });
  return () => {
    listener.then((added) => added?.remove()).catch(() => {});
  };
}

/** What the shell tells about the app: whether it is in front, and the links that open it. */
type AppEvents = { appStateChange: { isActive: boolean }; appUrlOpen: { url: string } };

export const onAppEvent = <Name extends keyof AppEvents>(
  event: Name,
  handler: (detail: AppEvents[Name]) => void,
) => onPluginEvent(nativePlugin<PluginEvents<AppEvents>>('App'), event, handler);
