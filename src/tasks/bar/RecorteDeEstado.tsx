import { Funnel } from 'lucide-react';
import { useMemo } from 'react';
import { traducir } from '../../i18n';
import type { Dimension } from '../../records/board';
import { compararNombres } from '../../records/names';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import { elegida, opcionesDe, valorDe } from '../boards/entityOptions';
import { esGrupoVacio } from '../model/vocabulary';
import { useTasksData, useTaskViewState } from '../screen/contexts';
import { agruparPorEntidad } from '../views/entityGroups';
import { SELECTOR_DE_BARRA } from './selectorLook';

const ORDEN: readonly Dimension[] = ['proyecto', 'persona', 'org', 'etiqueta'];

/** The one entity to which the view by status is narrowed. */
export function RecorteDeEstado() {
  const { theme } = useTheme();
  const { visibles } = useTasksData();
  const { recorte, recortar } = useTaskViewState();
  const options = useMemo(
    () =>
      ORDEN.flatMap((dimension) =>
        opcionesDe(
          dimension,
          agruparPorEntidad(visibles, dimension)
            .filter(({ id }) => !esGrupoVacio(id))
            .map(({ id, name, tasks }) => ({ id, name, count: tasks.length }))
            .sort((a, b) => b.count - a.count || compararNombres(a.name, b.name)),
        ),
      ),
    [visibles],
  );
  return (
    <SelectorDeOpciones
      theme={theme}
      opciones={options}
      valor={valorDe(recorte)}
      vacio={{ label: traducir('Todo'), icon: <Funnel size={13} /> }}
      title={traducir(
        'Acotar el tablero a un proyecto, una persona, una organización o una etiqueta',
      )}
      maximo={200}
      ancho="auto"
      anchoMenu={240}
      estilo={LOOK}
      onChange={(value) => recortar(elegida(value, options))}
    />
  );
}

const LOOK = { ...SELECTOR_DE_BARRA, maxWidth: 180 };
