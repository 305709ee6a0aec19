/** A function of a long list that is worked out once for as long as the list is the same one. */
export function oncePerList<List extends object, Result>(
  make: (list: List) => Result,
): (list: List) => Result {
  const known = new WeakMap<List, { result: Result }>();
  return (list) => {
    const found = known.get(list) ?? { result: make(list) };
    known.set(list, found);
    return found.result;
  };
}
