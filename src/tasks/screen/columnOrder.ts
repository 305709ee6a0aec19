type Id = number | string;

/** The columns as they were dragged; those that never were come after, as they were. */
export function orderColumns<Column extends { id: Id }>(
  columns: readonly Column[],
  stored: readonly string[] = [],
): Column[] {
  const place = ({ id }: Column) => {
    const at = stored.indexOf(String(id));
    return at < 0 ? stored.length : at;
  };
  return [...columns].sort((a, b) => place(a) - place(b));
}

/** The order after a column was dropped on another one, whose place it takes. */
export function moveColumn(ids: readonly Id[], dragged: Id, target: Id): string[] {
  const order = ids.map(String);
  const [from, to] = [order.indexOf(String(dragged)), order.indexOf(String(target))];
  if (from < 0 || to < 0) return order;
  const [moved = ''] = order.splice(from, 1);
  order.splice(to, 0, moved);
  return order;
}
