import { useState } from 'react';
import { rememberedAmong } from '../backend/workspace';
import { fechaCorta } from '../i18n';
import type { PersonaConLaQueComparto } from '../records/sharing';

/** "3 mar 2027"; empty where there is no date. */
export const fechaDeCompartido = (time: string | number | null | undefined): string =>
  fechaCorta(time, '');

/** The chosen tab, or else the first one with something in it. */
export function pestaniaElegida<Id>(
  tabs: readonly { id: Id; n?: number }[],
  chosen?: Id | null,
): Id | undefined {
  const tab = tabs.find(({ id }) => id === chosen) ?? tabs.find(({ n = 0 }) => n > 0) ?? tabs[0];
  return tab?.id;
}

interface Pagina<Item> {
  visibles: readonly Item[];
  mostrarMas?: () => void;
  ocultos: number;
}

/** A long list, a step at a time. It starts anew whenever `resetKey` changes. */
export function usePaginaDeLista<Item>(
  list: readonly Item[],
  resetKey: unknown,
  step = 40,
): Pagina<Item> {
  const [page, setPage] = useState({ resetKey, step, steps: 1 });
  const isSame = page.resetKey === resetKey && page.step === step;
  const steps = isSame ? page.steps : 1;
  const ocultos = Math.max(0, list.length - steps * step);
  return {
    visibles: list.slice(0, steps * step),
    ...(ocultos > 0 && { mostrarMas: () => setPage({ resetKey, step, steps: steps + 1 }) }),
    ocultos,
  };
}

/** Groups in the order in which their keys first appear. */
export function agruparPor<Item>(
  items: readonly Item[],
  keyOf: (item: Item) => string | null | undefined,
): { clave: string; items: Item[] }[] {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    const key = keyOf(item) ?? '';
    groups.set(key, [...(groups.get(key) ?? []), item]);
  }
  return [...groups].map(([clave, items]) => ({ clave, items }));
}

/** Where something that was accepted goes unless the person says otherwise. */
export const espacioPorDefecto = (workspaces: readonly { id: string }[]): string =>
  (rememberedAmong(workspaces) ?? workspaces[0])?.id ?? '';

/** The workspaces out of which a person gets something. */
export const espaciosDe = ({ items, atlas }: PersonaConLaQueComparto): string[] => [
  ...new Set([...items, ...atlas].map(({ workspace }) => workspace)),
];
