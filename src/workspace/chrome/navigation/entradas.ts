import type { NavegacionProps } from '../../types';
import type { Destino, SeccionDeNavegacion } from './secciones';

type Lugar = Pick<NavegacionProps, 'activeTab' | 'pulseSubtab' | 'atlasVista'>;
type Camino = Pick<NavegacionProps, 'setActiveTab' | 'setPulseSubtab' | 'setAtlasPedido'>;

export const hijosVisibles = ({ hijos = [] }: SeccionDeNavegacion) =>
  hijos.filter(({ oculto }) => !oculto);

export const tieneMenu = (entrada: SeccionDeNavegacion) => hijosVisibles(entrada).length > 1;

/** The child that is shown now, hidden ones included. */
export function hijoActual(
  entrada: SeccionDeNavegacion,
  { activeTab, pulseSubtab, atlasVista }: Lugar,
): SeccionDeNavegacion | undefined {
  if (!tieneMenu(entrada) || !entrada.tabs.includes(activeTab)) return undefined;
  return entrada.hijos?.find(
    ({ ir, vista }) =>
      ir.tab === activeTab &&
      (!ir.pulseSubtab || ir.pulseSubtab === pulseSubtab) &&
      (!vista || vista === atlasVista),
  );
}

export function irA({ tab, pulseSubtab, atlas }: Destino, camino: Camino): void {
  camino.setActiveTab(tab);
  if (pulseSubtab) camino.setPulseSubtab(pulseSubtab);
  if (atlas) camino.setAtlasPedido({ que: atlas, n: Date.now() });
}
