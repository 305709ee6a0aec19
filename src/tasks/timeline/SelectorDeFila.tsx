import { Rows3 } from 'lucide-react';
import { traducir } from '../../i18n';
import type { Dimension } from '../../records/board';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import { SELECTOR_DE_BARRA } from '../bar/selectorLook';
import { useTaskViewState } from '../screen/contexts';
import type { ColumnaDeVista } from '../views/columns';

const TODAS: Record<Dimension, string> = {
  proyecto: traducir('Todos los proyectos'),
  persona: traducir('Todas las personas'),
  org: traducir('Todas las organizaciones'),
  etiqueta: traducir('Todas las etiquetas'),
};

interface SelectorDeFilaProps {
  nivel: Dimension;
  columnas: readonly ColumnaDeVista[];
  alFijar: (colId: string | null) => void;
}

/** The choice of the only row that is shown. */
export function SelectorDeFila({ nivel, columnas, alFijar }: SelectorDeFilaProps) {
  const { theme } = useTheme();
  const { fila } = useTaskViewState();
  const options = columnas.map(({ id, label, tasks }) => ({ id, label, count: tasks.length }));
  // It may have no tasks left.
  if (fila && !columnas.some(({ id }) => id === fila.id)) {
    options.push({ id: fila.id, label: fila.nombre, count: 0 });
  }
  return (
    <SelectorDeOpciones
      theme={theme}
      opciones={options}
      valor={fila?.id}
      vacio={{ label: TODAS[nivel] }}
      iconoFijo={<Rows3 size={13} />}
      title={traducir('Ver una sola fila')}
      etiqueta={traducir('Ver una sola fila')}
      umbral={4}
      anchoMenu={252}
      estilo={{
        ...SELECTOR_DE_BARRA,
        maxWidth: 200,
        ...(fila === null
          ? {}
          : {
              borderColor: 'var(--blue)',
              background: 'var(--blueSoft)',
              color: 'var(--blue-text)',
            }),
      }}
      onChange={(id) => alFijar(id || null)}
    />
  );
}
