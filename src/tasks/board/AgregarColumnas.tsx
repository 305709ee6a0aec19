import { Columns3 } from 'lucide-react';
import { useRef, useState } from 'react';
import { ElegirEntidad } from '../../entities/picker/ElegirEntidad';
import { traducir } from '../../i18n';
import { DIMENSION_DE_VISTA, type Dimension } from '../../records/board';
import { TIPO_DE_DIMENSION } from '../../taskPieces/ChipsDeEntidades';
import { avisar } from '../../ui/kit';
import { useTasksData, useTaskViewState } from '../screen/contexts';
import styles from './AgregarColumnas.module.css';

const PISTAS_DE_COLUMNA: Record<Dimension, string> = {
  proyecto: traducir('Buscar o crear proyecto…'),
  persona: traducir('Buscar o crear persona…'),
  org: traducir('Buscar o crear organización…'),
  etiqueta: traducir('Buscar o crear etiqueta…'),
};

/** Gives somebody or something a column of its own, with or without tasks. */
export function AgregarColumnas({ columnas }: { columnas: readonly string[] }) {
  const { vista, fijarColumna } = useTaskViewState();
  const { workspaceId } = useTasksData();
  const [ancla, setAncla] = useState<DOMRect | null>(null);
  const boton = useRef<HTMLButtonElement>(null);
  const dimension = DIMENSION_DE_VISTA[vista];
  if (!dimension) return null;
  return (
    <>
      <button
        ref={boton}
        type="button"
        className={styles.button}
        aria-haspopup="dialog"
        aria-expanded={ancla !== null}
        title={traducir('Agregar columnas')}
        onClick={({ currentTarget }) =>
          setAncla(ancla ? null : currentTarget.getBoundingClientRect())
        }
      >
        <Columns3 size={14} aria-hidden="true" />
        {traducir('Columnas')}
      </button>
      {ancla && (
        // It stays for the next one, with an empty field.
        <ElegirEntidad
          key={columnas.length}
          tipo={TIPO_DE_DIMENSION[dimension]}
          workspaceId={workspaceId}
          ancla={ancla}
          boton={boton}
          buscar={PISTAS_DE_COLUMNA[dimension]}
          sin={columnas}
          textoDeSin={traducir('Ya es una columna del tablero')}
          onCerrar={() => setAncla(null)}
          onElegir={(entidad) => {
            if (!entidad) return;
            fijarColumna(entidad.id);
            avisar(traducir('«{{n}}» quedó como columna', { n: entidad.canonical_name }));
          }}
        />
      )}
    </>
  );
}
