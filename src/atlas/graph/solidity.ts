export interface Solidity {
  total: number;
  /** Entities with a saved relation, with others alone, and with none. */
  conDirectas: number;
  soloIndirectas: number;
  aisladas: number;
  /** Groups that hang together, and how many are in the largest. */
  componentes: number;
  mayor: number;
  /** Of 100. */
  score: number;
}

type Pair = readonly [from: string, to: string];

/** How well an atlas hangs together; null where there is none. */
export function atlasSolidity(
  ids: readonly string[],
  direct: readonly Pair[],
  indirect: readonly Pair[],
): Solidity | null {
  const known = new Set(ids);
  const total = known.size;
  if (total === 0) return null;
  const ties = (pairs: readonly Pair[]) =>
    pairs.filter(([one, other]) => one !== other && known.has(one) && known.has(other));
  const [saved, found] = [ties(direct), ties(indirect)];
  const withSaved = new Set(saved.flat());
  const withAny = new Set([...withSaved, ...found.flat()]);

  // Each points to somebody of its group, and in the end to the same one.
  const leads = new Map(ids.map((id) => [id, id]));
  const leadOf = (id: string): string => {
    let lead = id;
    for (let next = leads.get(lead); next && next !== lead; next = leads.get(lead)) {
      leads.set(lead, leads.get(next) ?? next);
      lead = next;
    }
    return lead;
  };
  for (const [one, other] of [...saved, ...found]) leads.set(leadOf(one), leadOf(other));
  const sizes = new Map<string, number>();
  for (const id of known) sizes.set(leadOf(id), (sizes.get(leadOf(id)) ?? 0) + 1);

  const conDirectas = withSaved.size;
  const aisladas = total - withAny.size;
  const mayor = Math.max(...sizes.values());
  const shares = 0.45 * conDirectas + 0.3 * withAny.size + 0.25 * mayor;
  return {
    total,
    conDirectas,
    soloIndirectas: withAny.size - conDirectas,
    aisladas,
    componentes: sizes.size,
    mayor,
    score: Math.round((100 * shares) / total),
  };
}
