import { useEffect, useEffectEvent } from 'react';

/** The sections that can be handed a text to search for. */
export type SeccionConBusqueda = 'tasks' | 'recaps' | 'docs';

type Search = (text: string) => void;

const sections = new Map<SeccionConBusqueda, Search>();
let pending: { section: SeccionConBusqueda; text: string; until: number } | null = null;

/** A section may take a while to load; after this its search would come as a surprise. */
const PATIENCE = 15_000;

/**
 * While the section is mounted, `onSearch` gets the texts that are searched for from outside. With null it is shown
 * within another one, and gets none.
 */
export function useSectionSearch(section: SeccionConBusqueda | null, onSearch: Search): void {
  const search = useEffectEvent(onSearch);
  useEffect(() => {
    if (!section) return;
    const receive: Search = (text) => search(text);
    sections.set(section, receive);
    if (pending?.section === section) {
      const { text, until } = pending;
      pending = null;
      if (Date.now() < until) receive(text);
    }
    return () => {
      if (sections.get(section) === receive) sections.delete(section);
    };
  }, [section]);
}

/** Fills in the search of a section, at once or as soon as the section is there. */
export function buscarEnSeccion(section: SeccionConBusqueda, text: string): void {
  const search = sections.get(section);
  pending = search ? null : { section, text, until: Date.now() + PATIENCE };
  search?.(text);
}
