import type { Herramienta } from '../records/task';
import { MarcaDeHerramienta } from './MarcaDeHerramienta';

/** The outside tool that an entity of the atlas comes from; nothing for the workspace's own. */
export function InsigniaDeOrigen({
  origen,
  size = 11,
}: {
  origen: Herramienta | null | undefined;
  size?: number;
}) {
  return origen ? <MarcaDeHerramienta herramienta={origen} size={size} /> : null;
}
