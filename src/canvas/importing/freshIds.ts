import type { ExcalidrawElement } from '../scene/types';

/**
 * A file that was exported from this very board, or dropped twice, brings ids that are there already:
 * everything goes by ids, so its elements get new ones, and what points to them follows.
 */
export function withFreshIds(
  imported: readonly ExcalidrawElement[],
  present: readonly ExcalidrawElement[],
  newId: () => string,
): ExcalidrawElement[] {
  const taken = new Set(present.map(({ id }) => id));
  const ids = new Map(imported.flatMap(({ id }) => (taken.has(id) ? [[id, newId()]] : [])));
  if (ids.size === 0) return [...imported];
  const groups = new Map<string, string>();
  const freshGroup = (id: string) => {
    const known = groups.get(id) ?? newId();
    groups.set(id, known);
    return known;
  };
  const fresh = (id: string) => ids.get(id) ?? id;
  return imported.map((element) => {
    const one = element as unknown as Record<string, unknown>;
    const bound = (binding: unknown) =>
      binding && { ...binding, elementId: fresh((binding as { elementId: string }).elementId) };
    return {
      ...element,
      id: fresh(element.id),
      groupIds: element.groupIds.map(freshGroup),
      frameId: element.frameId && fresh(element.frameId),
      boundElements:
        element.boundElements?.map((other) => ({ ...other, id: fresh(other.id) })) ?? null,
      ...('containerId' in one && {
        containerId: one.containerId && fresh(String(one.containerId)),
      }),
      ...('startBinding' in one && { startBinding: bound(one.startBinding) }),
      ...('endBinding' in one && { endBinding: bound(one.endBinding) }),
    } as ExcalidrawElement;
  });
}
