import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getDailyNote, writeDailyNote } from '../../backend/calls/days';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import { parrafoDeTexto, parsearBloques } from '../../records/richContent';
import { Button } from '../../ui/Button';
import styles from './SeccionPendiente.module.css';

interface LineaPorAnotarProps {
  linea: { texto: string; id: number };
  /** With the day whose note has the line. */
  onAnotada: (date: string) => void;
}

/** Puts a line at the end of today's note. When that fails the text stays on the screen. */
export function LineaPorAnotar({ linea, onAnotada }: LineaPorAnotarProps) {
  const { getToken } = useAuth();
  const { selectedWorkspaceId } = useWorkspace();
  const [fallo, setFallo] = useState(false);
  const taken = useRef<number>(undefined);

  async function anotar() {
    if (!selectedWorkspaceId) return;
    setFallo(false);
    const today = isoDay();
    try {
      const note = (await getDailyNote(today, selectedWorkspaceId, getToken())) ?? { content: '' };
      const content = conLinea(note.content, linea.texto);
      await writeDailyNote(today, selectedWorkspaceId, content, getToken(), note);
      onAnotada(today);
    } catch (error) {
      console.error('[DailyNotes] appendLine:', error);
      setFallo(true);
    }
  }

  const anotarUnaVez = useEffectEvent(() => {
    if (taken.current === linea.id) return;
    taken.current = linea.id;
    void anotar();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every line once.
  useEffect(() => anotarUnaVez(), [linea.id]);

  if (!fallo) return null;
  return (
    <div role="alert" className={styles.unsaved}>
      <p>{traducir('No se pudo anotar en la nota de hoy:')}</p>
      <p>{linea.texto}</p>
      <Button size="sm" onClick={() => void anotar()}>
        {traducir('Reintentar')}
      </Button>
    </div>
  );
}

function conLinea(content: string, texto: string): string {
  const blocks = parsearBloques(content);
  if (blocks) return JSON.stringify([...blocks, parrafoDeTexto(texto)]);
  const element = document.createElement('p');
  element.textContent = texto;
  return content + element.outerHTML;
}
