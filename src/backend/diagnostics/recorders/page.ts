import { breadcrumbs, type EventEntry, type RouteEntry } from '../breadcrumbs';
import { redactAndCut, redactSecrets } from '../redact';

const CONTROLS = 'button, a, [role="button"], [role="tab"], [data-tour], summary';

export function trackRoutes(): void {
  const record = (kind: RouteEntry['kind']) => {
    // The hash may carry sign-in tokens; the query stays out altogether.
    const path = redactSecrets(location.pathname + location.hash);
    breadcrumbs.routes.push({ t: Date.now(), kind, path });
  };

  const { pushState, replaceState } = history;
  history.pushState = (...change) => {
    pushState.apply(history, change);
    record('push');
  };
  history.replaceState = (...change) => {
    replaceState.apply(history, change);
    record('replace');
  };
  window.addEventListener('popstate', () => record('pop'));
  record('load');
}

export function recordClicks(): void {
  const record = ({ target }: MouseEvent) => {
    const control = target instanceof Element ? target.closest(CONTROLS) : null;
    if (!control) return;
    const tag = control.tagName.toLowerCase();
    breadcrumbs.actions.push({ t: Date.now(), tag, label: labelOf(control) || tag });
  };
  window.addEventListener('click', record, { capture: true, passive: true });
}

function labelOf(control: Element): string {
  const named = ['aria-label', 'title', 'data-tour'].map((name) => control.getAttribute(name));
  const label = [...named, control.textContent].find((text) => text?.trim()) ?? '';
  return redactAndCut(label.trim().replace(/\s+/g, ' '), 70);
}

export function trackPageEvents(): void {
  const record = (kind: EventEntry['kind'], detail?: string) =>
    breadcrumbs.events.push({ t: Date.now(), kind, ...(detail && { detail }) });

  for (const kind of ['online', 'offline', 'pagehide'] as const) {
    window.addEventListener(kind, () => record(kind));
  }
  document.addEventListener('visibilitychange', () =>
    record('visibility', document.visibilityState),
  );
}
