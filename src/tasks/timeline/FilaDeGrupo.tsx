import { traducir } from '../../i18n';
import { SUBNIVEL_META } from '../model/vocabulary';
import { useTaskViewState } from '../screen/contexts';
import { BarrasDeResumen } from './BarrasDeResumen';
import styles from './lines.module.css';
import { conColor } from './look';
import { marcaDeLugar } from './places';
import { type FilaDeTimeline, type GrupoDeTimeline, SIN } from './rows';

interface FilaDeGrupoProps {
  y: number;
  fila: FilaDeTimeline;
  grupo: GrupoDeTimeline;
  apuntada: boolean;
}

export function FilaDeGrupo({ y, fila: { col }, grupo, apuntada }: FilaDeGrupoProps) {
  const { subgrupo } = useTaskViewState();
  const { id, nombre, supuesto, items } = grupo;
  const { Icono } = SUBNIVEL_META[subgrupo];
  const isGuessed = subgrupo === 'persona' && supuesto;
  return (
    <div
      className={styles.line}
      data-apuntada={apuntada || undefined}
      data-honda=""
      style={conColor(col.color, { top: y })}
      {...marcaDeLugar('grupo', { colId: col.id, grupoId: id })}
    >
      <div className={styles.names}>
        <Icono size={12} aria-hidden="true" className={styles.groupIcon} />
        <span
          className={styles.group}
          data-sin={id === SIN || undefined}
          data-supuesto={isGuessed || undefined}
          title={
            isGuessed
              ? traducir('Nadie declaró quién la hace: se dedujo de la única persona relacionada')
              : undefined
          }
        >
          {nombre}
        </span>
        <span className={styles.count}>{items.length}</span>
      </div>
      <div className={styles.lane}>
        <BarrasDeResumen {...grupo} />
      </div>
    </div>
  );
}
