import { traducir } from '../../i18n';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { accionesDeProvisoria, type ManejadoresDeProvisoria } from './actions';

interface MenuDeProvisoriaProps {
  ancla: Ancla;
  onCerrar: () => void;
  hecha?: boolean;
  on: ManejadoresDeProvisoria;
}

export const MenuDeProvisoria = ({ ancla, onCerrar, hecha, on }: MenuDeProvisoriaProps) => (
  <MenuDeOpciones
    ancla={ancla}
    onCerrar={onCerrar}
    forma="lista"
    etiqueta={traducir('Acciones de la provisoria')}
    aviso={{
      texto: traducir('Provisoria: es tarea al cerrar el día'),
      title: traducir('Un renglón del Diario que todavía no es una tarea'),
    }}
    acciones={accionesDeProvisoria({ hecha, on })}
  />
);
