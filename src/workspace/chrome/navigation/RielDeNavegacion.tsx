import { type CSSProperties, Fragment, type ReactNode } from 'react';
import { useReunionAhora } from '../../../calendar/agenda/useReunionAhora';
import { traducir } from '../../../i18n';
import { classes } from '../../../ui/classes';
import { LAYERS } from '../../../ui/layers';
import type { NavegacionProps } from '../../types';
import { MenuDeEntrada } from './MenuDeEntrada';
import { ICONO_DEL_RIEL, MEDIDAS_DEL_RIEL } from './medidas';
import { PistaDeTecla } from './PistaDeTecla';
import styles from './RielDeNavegacion.module.css';
import { type SeccionDeNavegacion, seccionesDeNavegacion } from './secciones';
import { useEntrada } from './useEntrada';

export type TipoDePunto = 'grabando' | 'ahora';
/** By the id of the entry that carries the dot. */
export type PuntosDelRiel = Readonly<Record<string, TipoDePunto>>;

export interface RielDeNavegacionProps extends NavegacionProps {
  puntos?: PuntosDelRiel;
  /** The background around the framed sections, or null without a frame. */
  fondo: string | null;
  /** Stays at the foot while the entries scroll. */
  pie?: ReactNode;
}

interface RielConReunionAhoraProps extends RielDeNavegacionProps {
  workspaceId: string | null;
}

/** The rail, with a dot at the calendar while a meeting of the workspace takes place. */
export function RielConReunionAhora({ workspaceId, puntos, ...riel }: RielConReunionAhoraProps) {
  const hayReunion = useReunionAhora(workspaceId);
  return (
    <RielDeNavegacion {...riel} puntos={hayReunion ? { ...puntos, calendar: 'ahora' } : puntos} />
  );
}

export function RielDeNavegacion({
  puntos = {},
  fondo,
  pie,
  ...navegacion
}: RielDeNavegacionProps) {
  const groups = seccionesDeNavegacion(navegacion.flags, navegacion.veWorkstreams);
  return (
    <nav
      className={classes(styles.rail, !fondo && styles.bordered)}
      aria-label="Quorvanelle"
      style={
        {
          ...MEDIDAS_DEL_RIEL,
          zIndex: LAYERS.rail,
          '--around': fondo ?? 'var(--bg-primary)',
        } as CSSProperties
      }
    >
      <div className={styles.entries}>
        {groups.map((group, index) => (
          <Fragment key={group[0]?.id}>
            {index > 0 && <span className={styles.divider} />}
            {group.map((entrada) => (
              <ItemDelRiel
                key={entrada.id}
                entrada={entrada}
                punto={puntos[entrada.id]}
                navegacion={navegacion}
              />
            ))}
          </Fragment>
        ))}
      </div>
      {pie && <div className={styles.foot}>{pie}</div>}
    </nav>
  );
}

interface ItemDelRielProps {
  entrada: SeccionDeNavegacion;
  punto: TipoDePunto | undefined;
  navegacion: NavegacionProps;
}

function ItemDelRiel({ entrada, punto, navegacion }: ItemDelRielProps) {
  const aviso = punto && tituloDePunto(punto);
  const entry = useEntrada(entrada, navegacion, { lado: 'costado', aviso });
  const { activa, Icono, zona, boton, menu } = entry;
  return (
    <div className={styles.place} {...zona}>
      <button className={styles.item} {...boton}>
        <Icono size={ICONO_DEL_RIEL} strokeWidth={activa ? 2 : 1.75} aria-hidden="true" />
        <span className={styles.label}>{entrada.label}</span>
        {navegacion.cmdHeld && <PistaDeTecla tecla={entrada.tecla} />}
        {punto && (
          <span
            className={styles.dot}
            data-progress={punto === 'grabando' || undefined}
            aria-hidden="true"
          />
        )}
      </button>
      {menu && <MenuDeEntrada {...menu} />}
    </div>
  );
}

const tituloDePunto = (punto: TipoDePunto) =>
  punto === 'grabando' ? traducir('Grabando') : traducir('Reunión ahora');
