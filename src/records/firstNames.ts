import { isUnconfirmed, type KnowledgeEntity, tipoDeEntidad } from './entity';
import { normalizarNombre } from './names';

type Called = Pick<
  KnowledgeEntity,
  'canonical_name' | 'aliases' | 'type' | 'entity_type' | 'confianza'
>;

/** No first name ends with these: "Juan de la Torre" is called Juan. */
const PARTICLE = /^(?:da|das|de|del|di|do|dos|e|el|la|las|los|san|santa|van|von|y)$/;

/**
 * People by first names that nobody and nothing else of an atlas has: "Marta Ruiz" is Marta where there is no other one.
 * The keys are those of names.
 */
export function byFirstName<Entity extends Called>(
  entities: readonly Entity[],
): ReadonlyMap<string, Entity> {
  const confirmed = entities.filter((entity) => !isUnconfirmed(entity));
  const called = new Map<string, Entity | null>();
  for (const entity of confirmed) {
    if (tipoDeEntidad(entity) !== 'person') continue;
    const words = normalizarNombre(entity.canonical_name).split(' ');
    for (let count = 1; count < words.length; count += 1) {
      if (PARTICLE.test(words[count - 1] ?? '')) continue;
      const name = words.slice(0, count).join(' ');
      called.set(name, called.has(name) ? null : entity);
    }
  }
  for (const { canonical_name, aliases = [] } of confirmed) {
    for (const name of [canonical_name, ...aliases]) called.delete(normalizarNombre(name));
  }
  return new Map([...called].flatMap(([name, entity]) => (entity ? [[name, entity]] : [])));
}
