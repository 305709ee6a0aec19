import { Check, Plus, Sparkles, UserX } from 'lucide-react';
import type { CSSProperties, ReactNode } from 'react';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { classes } from '../../ui/classes';
import { entityTypeColors } from '../colours';
import { InsigniaDeOrigen } from '../InsigniaDeOrigen';
import { ICONOS_DE_TIPO } from '../types';
import styles from './ElegirEntidad.module.css';
import { TIPOS_DEL_SELECTOR, type TipoDeSelector } from './kinds';
import type { FilaDelSelector } from './rows';
import { motivoDeSugerencia } from './useEntitySuggestions';

interface FilaDeEntidadProps {
  id: string;
  tipo: TipoDeSelector;
  fila: FilaDelSelector;
  anterior: FilaDelSelector | undefined;
  /** The present choice, where nobody can be chosen too. */
  actual: number | string | null | undefined;
  activa: boolean;
  ocupada: boolean;
  onPasar: () => void;
  onElegir: () => void;
}

/** One choice of the picker, under a heading where its kind begins. */
export function FilaDeEntidad({
  id,
  tipo,
  fila,
  anterior,
  actual,
  activa,
  ocupada,
  onPasar,
  onElegir,
}: FilaDeEntidadProps) {
  const look = lookOf(fila, tipo, actual, ocupada);
  return (
    <>
      {fila.clase !== anterior?.clase && <Encabezado clase={fila.clase} anterior={anterior} />}
      <button
        id={id}
        type="button"
        role="option"
        tabIndex={-1}
        aria-selected={look.isCurrent}
        aria-busy={ocupada || undefined}
        title={look.title}
        className={classes(styles.row, activa && styles.active)}
        data-clase={fila.clase}
        style={{ '--kind': entityTypeColors[tipo] } as CSSProperties}
        onMouseMove={activa ? undefined : onPasar}
        // The focus stays in the field.
        onMouseDown={(event) => event.preventDefault()}
        onClick={onElegir}
      >
        <span className={styles.icon} aria-hidden="true">
          {look.icon}
        </span>
        <span className={styles.texts}>
          <span className={styles.name}>{look.name}</span>
          {look.detail && <span className={styles.detail}>{look.detail}</span>}
        </span>
        {look.aside && <span className={styles.aside}>{look.aside}</span>}
        {look.isCurrent && <Check size={13} strokeWidth={2.5} aria-hidden="true" />}
      </button>
    </>
  );
}

function Encabezado({
  clase,
  anterior,
}: {
  clase: FilaDelSelector['clase'];
  anterior: FilaDelSelector | undefined;
}) {
  if (clase === 'sugerida') {
    return (
      <p className={styles.heading}>
        <Sparkles size={11} aria-hidden="true" /> {traducir('Sugeridos')}
      </p>
    );
  }
  if (clase === 'probable') return <p className={styles.heading}>{traducir('Sin confirmar')}</p>;
  const isFirstOfAll = anterior?.clase === 'sugerida' || clase === 'crear';
  return isFirstOfAll && anterior ? <hr className={styles.divider} /> : null;
}

interface Look {
  icon: ReactNode;
  name: ReactNode;
  detail?: string;
  aside?: string | undefined;
  title?: string | undefined;
  isCurrent?: boolean;
}

function lookOf(
  fila: FilaDelSelector,
  tipo: TipoDeSelector,
  actual: number | string | null | undefined,
  ocupada: boolean,
): Look {
  const Icono = ICONOS_DE_TIPO[tipo];
  switch (fila.clase) {
    case 'ninguna':
      return {
        icon: <UserX size={13} />,
        name: TIPOS_DEL_SELECTOR[tipo].ninguna,
        isCurrent: actual === null,
      };
    case 'crear':
      return {
        icon: <Plus size={13} />,
        name: ocupada ? traducir('Creando…') : traducir('Crear «{{n}}»', { n: fila.nombre }),
      };
    case 'sugerida': {
      const detail = motivoDeSugerencia(fila.sugerencia);
      return { icon: <Icono size={13} />, name: nameOf(fila.entidad), detail, title: detail };
    }
    case 'probable':
      return {
        icon: <Icono size={13} />,
        name: nameOf(fila.entidad),
        aside: ocupada ? traducir('Confirmando…') : traducir('sin confirmar'),
        title: mencionada(fila.entidad),
      };
    case 'entidad':
      return {
        icon: <Icono size={13} />,
        name: nameOf(fila.entidad),
        isCurrent:
          actual !== undefined && actual !== null && String(actual) === String(fila.entidad.id),
      };
  }
}

const nameOf = (entidad: KnowledgeEntity) => (
  <>
    {entidad.canonical_name}
    {entidad.es_yo && <span className={styles.oneself}> · {traducir('vos')}</span>}
    <InsigniaDeOrigen origen={entidad.external_source} />
  </>
);

function mencionada({ dias_con_mencion: dias }: KnowledgeEntity): string {
  if (dias === 1) return traducir('La nombraste en un día. Elegirla la confirma.');
  return dias
    ? traducir('La nombraste en {{dias}} días. Elegirla la confirma.', { dias })
    : traducir('Elegirla la confirma.');
}
