import { TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { EstadoVacio } from '../../ui/kit';
import { FilaDeRevision, faltaEntidad } from './FilaDeRevision';
import { ORDEN, TIPOS_DE_REVISION } from './kinds';
import styles from './ListaDeRevision.module.css';
import type { Entrada, TipoDeRevision } from './revision';
import type { CambiosDeEntradas } from './useEntradas';
import { useParecidas } from './useParecidas';

interface ListaDeRevisionProps {
  entradas: readonly Entrada[];
  cambios: CambiosDeEntradas;
  workspaceId: string;
}

/** Everything that the day left, by kind, with a filter above it. */
export function ListaDeRevision({ entradas, cambios, workspaceId }: ListaDeRevisionProps) {
  const [filtro, setFiltro] = useState<TipoDeRevision | null>(null);
  const parecidas = useParecidas(workspaceId, entradas);
  const of = (tipo: TipoDeRevision) => entradas.filter((each) => each.tipo === tipo);
  const shown = filtro ? of(filtro) : ORDEN.flatMap(of);
  const sinEntidad = entradas.filter(faltaEntidad).length;
  const areAllChosen = entradas.every(({ selected }) => selected);

  if (entradas.length === 0) {
    return <EstadoVacio title={traducir('El día no dejó nada para guardar')} />;
  }
  return (
    <>
      <div className={styles.bar}>
        <Filtro
          label={traducir('Todo')}
          count={entradas.length}
          activo={!filtro}
          onElegir={() => setFiltro(null)}
        />
        {ORDEN.map((tipo) => (
          <Filtro
            key={tipo}
            label={TIPOS_DE_REVISION[tipo].plural}
            count={of(tipo).length}
            activo={filtro === tipo}
            onElegir={() => setFiltro(filtro === tipo ? null : tipo)}
          />
        ))}
        <span className={styles.end}>
          {sinEntidad > 0 && (
            <span
              className={styles.warning}
              title={traducir('Una definición o un hito sin ninguna entidad asociada no se guarda')}
            >
              <TriangleAlert size={12} aria-hidden="true" />
              {sinEntidad} {traducir('sin entidad')}
            </span>
          )}
          <Button
            size="sm"
            variant="quiet"
            onClick={() =>
              cambios.elegir(
                shown.filter(({ yaEsTarea }) => !yaEsTarea).map(({ id }) => id),
                !areAllChosen,
              )
            }
          >
            {areAllChosen ? traducir('Ninguno') : traducir('Todos')}
          </Button>
        </span>
      </div>
      {shown.length === 0 ? (
        <EstadoVacio title={traducir('Nada de este tipo — sacá el filtro para ver el resto')} />
      ) : (
        <ul className={styles.list}>
          {shown.map((entrada) => (
            <FilaDeRevision
              key={entrada.id}
              entrada={entrada}
              cambios={cambios}
              workspaceId={workspaceId}
              parecidas={parecidas[entrada.id]}
            />
          ))}
        </ul>
      )}
    </>
  );
}

interface FiltroProps {
  label: string;
  count: number;
  activo: boolean;
  onElegir: () => void;
}

const Filtro = ({ label, count, activo, onElegir }: FiltroProps) => (
  <button type="button" aria-pressed={activo} disabled={count === 0 && !activo} onClick={onElegir}>
    {label} <small>{count}</small>
  </button>
);
