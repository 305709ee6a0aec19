import { Activity, FileText, Target } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../../i18n';
import type { EntradaDelPanel } from '../../records/projectPanel';
import { classes } from '../../ui/classes';
import type { Icono } from '../../ui/kit';
import { ProjectStatusBadge } from './ProjectStatusBadge';
import { type StatusLine, statusLineOf } from './projectStatus';
import styles from './widgets.module.css';

interface ProjectStatusLineProps {
  proyecto: EntradaDelPanel;
  rotulo: string;
  /** What the last digest says of it. */
  renglonesDigest?: readonly string[];
  hoy: string;
  size?: number;
  /** Fainter where it only counts. */
  apagado?: boolean;
  /** In two lines at most. */
  recortar?: boolean;
}

/** How a project is doing, in words, and where those come from. */
export function ProjectStatusLine(props: ProjectStatusLineProps) {
  const { proyecto, rotulo, renglonesDigest, hoy, size, apagado, recortar } = props;
  const line = statusLineOf(proyecto, renglonesDigest, hoy);
  return (
    <div className={styles.status}>
      <LabeledLine Icono={Activity} rotulo={rotulo} size={size}>
        <ProjectStatusBadge card={proyecto} state={line.estado} />
      </LabeledLine>
      <StatusText line={line} apagado={apagado} recortar={recortar} />
    </div>
  );
}

/** The same without its label, for what has that elsewhere. */
export function StatusText({
  line: { fuente, texto },
  apagado = false,
  recortar = false,
}: { line: StatusLine } & Pick<ProjectStatusLineProps, 'apagado' | 'recortar'>) {
  const isDigest = fuente === 'digest';
  const title = isDigest
    ? traducir('Lo que dijo el último digest')
    : traducir('De sus tareas y reuniones');
  const faint = apagado && !isDigest && styles.faint;
  return (
    <p className={classes(styles.words, faint, recortar && styles.cut)} title={title}>
      {isDigest && <FileText size={12} className={styles.source} role="img" aria-label={title} />}{' '}
      {texto}
    </p>
  );
}

interface LabeledLineProps {
  Icono: Icono;
  colorIcono?: string;
  rotulo: string;
  size?: number | undefined;
  children?: ReactNode;
}

function LabeledLine({ Icono, colorIcono, rotulo, size = 13, children }: LabeledLineProps) {
  return (
    <p className={styles.labeled} style={{ fontSize: size }}>
      <i style={{ color: colorIcono }} aria-hidden="true">
        <Icono size={size + 1} />
      </i>
      <b>{rotulo}</b> {children}
    </p>
  );
}

interface ObjectiveLineProps {
  objetivo: string | undefined;
  color: string;
  size?: number;
  /** In two lines at most. */
  recortar?: boolean;
}

/** What a watchlist is for; nothing where nobody said so. */
export function ObjectiveLine({ objetivo, color, size, recortar }: ObjectiveLineProps) {
  if (!objetivo) return null;
  return (
    <LabeledLine Icono={Target} colorIcono={color} rotulo={`${traducir('Objetivo')}:`} size={size}>
      <span className={recortar ? styles.cut : undefined} title={objetivo}>
        {objetivo}
      </span>
    </LabeledLine>
  );
}
