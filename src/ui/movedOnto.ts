const pointedAt = new WeakSet<EventTarget>();

/**
 * For each `mousemove` on an element: whether the pointer has just come onto it. Something that appears under
 * a pointer at rest, by typing or scrolling, isn't pointed at.
 */
export function movedOnto({
  currentTarget: element,
}: {
  currentTarget: EventTarget | null;
}): boolean {
  if (!element || pointedAt.has(element)) return false;
  pointedAt.add(element);
  return true;
}

/** For its `mouseleave`. */
export function movedOff({ currentTarget: element }: { currentTarget: EventTarget | null }): void {
  if (element) pointedAt.delete(element);
}
