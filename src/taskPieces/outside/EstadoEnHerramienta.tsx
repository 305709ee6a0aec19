import { ChevronDown } from 'lucide-react';
import { useRef, useState } from 'react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import type { EstadosDeTareaExterna, ExternalStatus } from '../../records/outsideTools';
import type { EstadoExterno } from '../../records/task';
import type { Ancla } from '../../ui/kit';
import { ChipDeEstadoExterno } from '../outsideStatus';
import { nombreDeHerramienta } from '../tools';
import styles from './outside.module.css';
import { SelectorDeEstadoExterno } from './SelectorDeEstadoExterno';

interface EstadoEnHerramientaProps {
  catalogo: EstadosDeTareaExterna;
  /** What the task has there now. */
  actual: EstadoExterno | undefined;
  /** What it shall have once the edit is saved. */
  pedido: EstadoExterno | undefined;
  onElegir: (status: ExternalStatus) => void;
}

export function EstadoEnHerramienta({
  catalogo,
  actual,
  pedido,
  onElegir,
}: EstadoEnHerramientaProps) {
  const [ancla, setAncla] = useState<Ancla | null>(null);
  const boton = useRef<HTMLButtonElement>(null);
  const shown = pedido ?? actual;
  return (
    <div className={styles.asked}>
      <MarcaDeHerramienta herramienta={catalogo.herramienta} size={13} />
      <span>
        {traducir('Estado en {{nombre}}', { nombre: nombreDeHerramienta(catalogo.herramienta) })}:
      </span>
      <button
        ref={boton}
        type="button"
        data-abrir-estado-externo=""
        className={styles.choose}
        aria-haspopup="dialog"
        aria-expanded={ancla !== null}
        onClick={({ currentTarget }) =>
          setAncla(ancla ? null : currentTarget.getBoundingClientRect())
        }
      >
        {shown ? (
          <ChipDeEstadoExterno task={{ related_entities: { estado_externo: shown } }} />
        ) : (
          traducir('Elegir…')
        )}
        <ChevronDown size={11} aria-hidden="true" />
      </button>
      {pedido && <span>{traducir('se envía al guardar')}</span>}
      {ancla && (
        <SelectorDeEstadoExterno
          ancla={ancla}
          catalogo={catalogo}
          boton={boton}
          actual={shown?.nombre}
          onCerrar={() => setAncla(null)}
          onElegir={(status) => {
            setAncla(null);
            onElegir(status);
          }}
        />
      )}
    </div>
  );
}
