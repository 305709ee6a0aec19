/*
 * Shows a dialog with one text field that is filled by voice or keyboard, and offers to make
 * something out of its text. The text lives in useTextoDictado, useCreaciones turns it into rows,
 * and hacer hands the chosen row to crear. The dialog closes once crear answers true. Apart from
 * Escape and the close button, it can be dismissed only while the text is empty.
 */
import { Mic, X } from 'lucide-react';
import { type KeyboardEvent, useState } from 'react';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import { GrowingTextarea } from '../../ui/GrowingTextarea';
import { type FilaDeCrear, useCreaciones } from '../palette';
import type { Creacion } from '../screen/useCreacionRapida';
import styles from './BarraDeDictado.module.css';
import { Creaciones } from './Creaciones';
import { Escucha } from './Escucha';
import { useTextoDictado } from './useTextoDictado';

interface BarraDeDictadoProps {
  workspaceId: string;
  /** Answers whether it was made. */
  crear: (creacion: Creacion) => Promise<boolean>;
  onClose: () => void;
}

/** Takes what somebody says or types, and makes of it what they want. */
export function BarraDeDictado({ workspaceId, crear, onClose }: BarraDeDictadoProps) {
  const puedeEscribir = useMayIn(workspaceId, 'write');
  // With the right to write, the dictation is told to begin at once; without it the microphone
  // button isn't shown either.
  const dictado = useTextoDictado(workspaceId, puedeEscribir);
  const { texto, paso, escribir, escuchar } = dictado;
  const filas = useCreaciones(workspaceId, texto);
  // Names the creation under way and also serves as a lock: while it is set, hacer takes no other
  // row.
  const [haciendo, setHaciendo] = useState<FilaDeCrear['action'] | null>(null);

  async function hacer(fila: FilaDeCrear | undefined) {
    // Covers a missing row, a row without text, and a second Enter or click while the first
    // creation is still running.
    if (!fila?.text || haciendo) return;
    setHaciendo(fila.action);
    // Where it fails the text is still here.
    if (await crear(fila)) onClose();
    else setHaciendo(null);
  }

  const onKeyDown = (event: KeyboardEvent) => {
    // Shift+Enter is left to the textarea for a new line, and an Enter that confirms a
    // composition, as with Japanese input, must not make anything.
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return;
    // Otherwise the textarea would also put a line break into the text.
    event.preventDefault();
    // Enter takes the first row, so the order that useCreaciones gives decides what it makes.
    void hacer(filas[0]);
  };

  const titulo = traducir('Decile a Quorvanelle');
  return (
    <DialogFrame
      label={titulo}
      className={styles.bar}
      dim={0.2}
      onClose={(how) => (how === 'escape' || !texto) && onClose()}
    >
      <div className={styles.field}>
        <GrowingTextarea
          data-foco=""
          rows={1}
          aria-label={titulo}
          placeholder={traducir('Decilo o escribilo')}
          value={texto}
          onChange={({ target }) => escribir(target.value)}
          onKeyDown={onKeyDown}
        />
        {puedeEscribir && paso === 'quieto' && (
          <IconButton label={traducir('Dictar')} onClick={escuchar}>
            <Mic size={16} aria-hidden="true" />
          </IconButton>
        )}
        <IconButton label={traducir('Cerrar')} onClick={onClose}>
          <X size={16} aria-hidden="true" />
        </IconButton>
      </div>
      <Escucha dictado={dictado} />
      {puedeEscribir ? (
        <Creaciones filas={filas} haciendo={haciendo} onCrear={hacer} />
      ) : (
        <p className={styles.note}>{traducir('En este workspace solo podés leer.')}</p>
      )}
    </DialogFrame>
  );
}
