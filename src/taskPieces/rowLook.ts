import type { CSSProperties } from 'react';
import { COLOR_PROVISORIA } from './states';

interface Senales {
  hecha?: boolean;
  wip?: boolean;
  urgente?: boolean;
  repetida?: boolean;
  backlog?: boolean;
  provisoria?: boolean;
}

/** What lies under a row or card of a task and tells its state; `hover` is the caller's own. */
export function fondoDeFila({
  hecha,
  wip,
  urgente,
  repetida,
  backlog,
  provisoria,
}: Senales): CSSProperties {
  const tint = (colour: string, share: number) =>
    `color-mix(in srgb, ${colour} ${share}%, transparent)`;
  const signal = [
    provisoria && tint(COLOR_PROVISORIA, 7),
    hecha && tint('var(--green)', 5),
    wip && tint('#f59e0b', 6),
    urgente && tint('var(--red)', 6),
    repetida && tint('#eab308', 7),
  ].find(Boolean);
  return {
    ...(signal ? { backgroundImage: `linear-gradient(${signal}, ${signal})` } : {}),
    ...(backlog ? { opacity: 0.62 } : {}),
  };
}
