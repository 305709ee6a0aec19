import { Fragment } from 'react';
import type { NavegacionProps } from '../../types';
import { MenuDeEntrada } from './MenuDeEntrada';
import styles from './PestaniasDeSecciones.module.css';
import { PistaDeTecla } from './PistaDeTecla';
import { type SeccionDeNavegacion, seccionesDeNavegacion } from './secciones';
import { useEntrada } from './useEntrada';

/** The sections as tabs of the top bar. */
export function PestaniasDeSecciones(navegacion: NavegacionProps) {
  const groups = seccionesDeNavegacion(navegacion.flags, navegacion.veWorkstreams);
  return (
    <nav className={styles.bar} aria-label="Quorvanelle">
      {groups.map((group, index) => (
        <Fragment key={group[0]?.id}>
          {index > 0 && <span className={styles.divider} />}
          {group.map((entrada) => (
            <PestaniaDeSeccion key={entrada.id} entrada={entrada} navegacion={navegacion} />
          ))}
        </Fragment>
      ))}
    </nav>
  );
}

interface PestaniaProps {
  entrada: SeccionDeNavegacion;
  navegacion: NavegacionProps;
}

function PestaniaDeSeccion({ entrada, navegacion }: PestaniaProps) {
  const { actual, Icono, zona, boton, menu } = useEntrada(entrada, navegacion, { lado: 'abajo' });
  return (
    <div className={styles.place} {...zona}>
      <button className={styles.tab} {...boton}>
        <Icono size={14} aria-hidden="true" />
        {navegacion.cmdHeld && <PistaDeTecla tecla={entrada.tecla} />}
        <span className={styles.label}>
          {entrada.label}
          {actual && <span className={styles.child}> · {actual.label}</span>}
        </span>
      </button>
      {menu && <MenuDeEntrada {...menu} />}
    </div>
  );
}
