import { type ComponentType, lazy, type ReactNode, Suspense, useState } from 'react';
import { UpdateFailedNotice } from './LoadingScreens';
import { isChunkLoadError, tryChunkReload } from './reload';
import { whenReachable } from './whenReachable';

interface LazyOptions {
  /** Shown while the page reloads by itself. */
  actualizando?: ComponentType;
  /** Shown when the page may not reload by itself. */
  noSePudo?: ComponentType;
}

/**
 * Loads a module on its first render. When its file is gone, because a newer version was published,
 * the page loads that version instead of failing. Any other failure reaches the nearest boundary.
 */
export function lazyWithReload<Props extends object>(
  loader: () => Promise<{ default?: ComponentType<Props> }>,
  { actualizando = Nothing, noSePudo = UpdateFailedNotice }: LazyOptions = {},
  /** The page where it is here already: it then shows without an empty moment before it. */
  ready: () => ComponentType<Props> | undefined = () => undefined,
) {
  const fetchPage = async (): Promise<{ default: ComponentType<Props> }> => {
    const page = await whenReachable(loader).catch((error: unknown) => {
      if (isChunkLoadError(error)) return null;
      throw error;
    });
    if (page?.default) return { default: page.default };
    const Instead = tryChunkReload() === 'recargando' ? actualizando : noSePudo;
    return { default: () => <Instead /> };
  };
  return lazy(() => {
    const page = ready();
    return page ? atOnce({ default: page }) : fetchPage();
  });
}

/** A promise tells what it has a moment later, and React would show the fallback until then. */
const atOnce = <Value,>(value: Value) =>
  // biome-ignore lint/suspicious/noThenProperty: React asks for no more than this of a promise.
  ({ then: (tell: (value: Value) => void) => tell(value) }) as Promise<Value>;

/** What was fetched ahead, by what loads it. */
const fetched = new WeakMap<() => Promise<unknown>, unknown>();

/** Fetches a module while nobody waits for it. Whoever needs it then hears of a failure. */
export function fetchSoon(load: () => Promise<unknown>): void {
  const fetchIt = () =>
    void whenReachable(load).then(
      (module) => fetched.set(load, module),
      () => {},
    );
  if ('requestIdleCallback' in window) requestIdleCallback(fetchIt, { timeout: 3_000 });
  else setTimeout(fetchIt, 1_000);
}

/** `lazyWithReload` for what a module exports by name: `lazyExport('Tasks', () => import('./Tasks'))`. */
export function lazyExport<Name extends string, Module extends Record<Name, ComponentType<never>>>(
  name: Name,
  load: () => Promise<Module>,
  options?: LazyOptions,
) {
  // While the page reloads for a missing file, the import gives nothing at all.
  const pageOf = (module: Module | undefined) =>
    module?.[name] as ComponentType<PropsOf<Module[Name]>> | undefined;
  return lazyWithReload(
    async () => ({ default: pageOf(await load()) }),
    options,
    () => pageOf(fetched.get(load) as Module | undefined),
  );
}

/** A dialog that is loaded when it first opens. From then on it keeps what it knows while closed. */
export function lazyDialog<Name extends string, Module extends Record<Name, ComponentType<never>>>(
  name: Name,
  load: () => Promise<Module>,
) {
  const Dialog = lazyExport(name, load) as ComponentType<PropsOf<Module[Name]>>;
  return (props: PropsOf<Module[Name]> & { open?: boolean }) => (
    <OnceOpened open={props.open !== false}>
      <Dialog {...props} />
    </OnceOpened>
  );
}

function OnceOpened({ open, children }: { open: boolean; children: ReactNode }) {
  const [wasOpen, setWasOpen] = useState(open);
  if (open && !wasOpen) setWasOpen(true);
  return wasOpen && <Suspense>{children}</Suspense>;
}

type PropsOf<Component> = Component extends ComponentType<infer Props> ? Props & object : never;

const Nothing = () => null;
