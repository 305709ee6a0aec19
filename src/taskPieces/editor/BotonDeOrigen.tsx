/*
 * Draws the chip that names a task's origin and, where there is somewhere to go, makes it a
 * button. An outside address taken from a Jira issue wins over a destination inside the app.
 */
import { ArrowUpRight, AudioLines, MessageCircle, NotebookPen, Sparkles } from 'lucide-react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { escribirFecha, traducir } from '../../i18n';
import { direccionSegura } from '../../platform/safeAddress';
import type { ScreenTask } from '../../records/task';
import type { Icono } from '../../ui/kit';
import { abrirOrigen, origenDeTarea } from '../origin';
import styles from './CalTaskPopup.module.css';

const ICONOS: Record<string, Icono> = {
  recap: AudioLines,
  daily_note: NotebookPen,
  whatsapp: MessageCircle,
  telegram: MessageCircle,
};

/** Where a task came from, and the way there. */
export function BotonDeOrigen({ task, onIr }: { task: ScreenTask; onIr: () => void }) {
  const { tipo, etiqueta, detalle, destino } = origenDeTarea(task);
  const issue = tipo === 'jira' ? task.related_entities?.jira_issue : undefined;
  // Null when the issue has no address or the check gives none back; the chip then depends on
  // destino alone.
  const address = issue?.url ? direccionSegura(issue.url) : null;
  // Only a leading date is formatted: "2026-03-09 call" gives the label of 2026-03-09. Where no
  // date comes out, the chip shows the detail as it is.
  const day = escribirFecha(/^\d{4}-\d{2}-\d{2}/.exec(detalle ?? '')?.[0] ?? '', {
    weekday: 'short',
    day: 'numeric',
    month: 'short',
  });
  const Icon = ICONOS[tipo] ?? Sparkles;
  const contents = (
    <>
      {tipo === 'clickup' || tipo === 'jira' ? (
        <MarcaDeHerramienta herramienta={tipo} />
      ) : (
        <Icon size={12} />
      )}
      <span>{[etiqueta, issue?.key, day ?? detalle].filter(Boolean).join(' · ')}</span>
    </>
  );
  if (!destino && !address) {
    return (
      <span className={styles.origin} title={traducir('Origen')}>
        {contents}
      </span>
    );
  }
  // A new tab leaves the editor open, whereas an origin inside the app needs onIr to run first.
  const open = () => {
    if (address) {
      window.open(address, '_blank', 'noopener,noreferrer');
      return;
    }
    onIr();
    abrirOrigen(destino);
  };
  return (
    <button type="button" className={styles.origin} title={traducir('Ir al origen')} onClick={open}>
      {contents}
      <ArrowUpRight size={12} aria-hidden="true" />
    </button>
  );
}
