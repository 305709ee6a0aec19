import { newUuid } from '../../platform/uuid';

const LOCK = 'qv-page-';

/** This page, until it is closed, loaded again or dies. */
export const THIS_PAGE = newUuid();

let isHeld = false;

/** From now on, the other pages know that this one is there. The browser takes it back with the page, whatever ends it. */
export function showPage(): void {
  if (isHeld) return;
  isHeld = true;
  navigator.locks?.request(LOCK + THIS_PAGE, () => new Promise(() => {})).catch(() => {});
}

/** The pages of this browser that are open. Where it can't tell, this one alone. */
export async function pagesThere(): Promise<Set<string>> {
  const locks = await navigator.locks?.query().catch(() => null);
  const names = (locks?.held ?? []).map(({ name = '' }) => name);
  const pages = names.filter((name) => name.startsWith(LOCK));
  return new Set([THIS_PAGE, ...pages.map((name) => name.slice(LOCK.length))]);
}
