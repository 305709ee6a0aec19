/**
 * The shell of the phone and tablet app puts one object on the window before the page's own code
 * runs. Its plugins are plain objects whose operations answer promises.
 */
export interface NativeShell {
  readonly platform: 'ios' | 'android';
  readonly plugins: Readonly<Record<string, object | undefined>>;
}

export interface PluginListener {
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
