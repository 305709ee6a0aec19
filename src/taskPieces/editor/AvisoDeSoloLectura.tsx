/*
 * Shows the strip that tells a reader why a task is locked, with a button where the reader can act
 * on it. The reason found for the task is split into a kind and a tool when it has both; the kind
 * then picks the text and decides on the button. Reasons without such parts fall back to fixed
 * messages. A press opens the matching screen first and then tells the caller, which can take the
 * editor away.
 */
import { Lock } from 'lucide-react';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { ScreenTask } from '../../records/task';
import { motivoSoloLectura, partesDelMotivo } from '../../records/taskReadOnly';
import { Button } from '../../ui/Button';
import { MENSAJES_SOLO_LECTURA } from '../readOnly';
import { abrirIntegraciones, nombreDeHerramienta, pedirConexionDeIdentidad } from '../tools';
import styles from './CalTaskPopup.module.css';

/**
 * Keyed by the kind of reason. The tool's name is filled in at render, once the task is known, and
 * with replaceAll because several of these texts name the tool twice.
 */
const TEXTOS = {
  caida: traducir(
    'Se cayó la conexión con {{nombre}}. Hasta que la vuelvas a conectar, esta tarea es de sólo lectura: lo que cambies acá no llegaría a {{nombre}}.',
  ),
  caida_ajena: traducir(
    'La conexión con {{nombre}} del dueño del tablero se cayó. Nadie puede editar esta tarea hasta que la vuelva a conectar.',
  ),
  conectar: traducir(
    'Esta tarea es de {{nombre}}. Para editarla, conectá tu propia cuenta de {{nombre}}: el cambio va con tu cuenta, nunca con la del dueño del tablero, y sólo si allá tenés permiso sobre esta tarea.',
  ),
  sin_permiso: traducir(
    'Tu cuenta de {{nombre}} no tiene permiso para editar esta tarea allá. Si te lo dan en {{nombre}}, vas a poder editarla desde acá.',
  ),
  lector: traducir('Esta tarea es de {{nombre}} y el tablero te lo compartieron para ver.'),
};

/** Why a task can't be changed here and, where the reader can do something about it, the way there. */
export function AvisoDeSoloLectura({
  workspaceId,
  task,
  onIr,
}: {
  workspaceId: string;
  task: ScreenTask;
  onIr: () => void;
}) {
  const mayConnect = useMayIn(workspaceId, 'write');
  // Can be empty, in which case the text below is the one for 'otro'.
  const motivo = motivoSoloLectura(task);
  const partes = partesDelMotivo(motivo);
  const nombre = partes ? nombreDeHerramienta(partes.herramienta) : '';
  const text = partes
    ? TEXTOS[partes.tipo].replaceAll('{{nombre}}', nombre)
    : motivo === 'clickup' || motivo === 'jira'
      ? DE_HERRAMIENTA[motivo]
      : MENSAJES_SOLO_LECTURA[motivo ?? 'otro'];
  // Returns a click handler instead of running at once, so both buttons share the order: open,
  // then onIr.
  const go = (open: () => void) => () => {
    open();
    onIr();
  };
  return (
    <div className={styles.locked}>
      <Lock size={14} aria-hidden="true" />
      <div>
        <p>{text}</p>
        {partes?.tipo === 'caida' && mayConnect && (
          <Button size="sm" onClick={go(() => abrirIntegraciones(partes.herramienta))}>
            {traducir('Volver a conectar {{nombre}}', { nombre })}
          </Button>
        )}
        {partes?.tipo === 'conectar' && (
          <Button size="sm" onClick={go(() => pedirConexionDeIdentidad(partes.herramienta))}>
            {traducir('Conectar mi cuenta de {{nombre}}', { nombre })}
          </Button>
        )}
      </div>
    </div>
  );
}

/**
 * Declared below the component that uses it, which works because it is read only during a render,
 * after the whole module has run. These are elements rather than strings because part of each
 * sentence is bold.
 */
const DE_HERRAMIENTA = {
  clickup: (
    <>
      {traducir('Esta tarea se sincroniza')} <b>{traducir('solo desde ClickUp')}</b>{' '}
      {traducir('(lista en modo "Traer"). Se edita en ClickUp; acá es de solo lectura.')}
    </>
  ),
  jira: (
    <>
      {traducir('Esta tarea se sincroniza')} <b>{traducir('solo desde Jira')}</b>{' '}
      {traducir('(proyecto en modo "Traer"). Se edita en Jira; acá es de solo lectura.')}
    </>
  ),
};
