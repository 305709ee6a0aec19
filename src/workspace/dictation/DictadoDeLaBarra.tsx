/*
 * Shows a dialog where a spoken or typed text can go two ways: to the assistant, or straight into
 * one of the creations. The text belongs to useTextoDictado and the assistant's words to
 * useAsistente, and this component keeps the two in step: changing the text drops what was said
 * about it, and a plan carried out empties the text. The field is read-only while either way is
 * under way. The creations step aside while a plan, a result or an answer is shown, and come back
 * after an error.
 */
import { ArrowUp, Mic, X } from 'lucide-react';
import { type KeyboardEvent, useState } from 'react';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { Button, IconButton } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import { GrowingTextarea } from '../../ui/GrowingTextarea';
import type { Caminos } from '../navigation/useLugar';
import { type FilaDeCrear, useCreaciones } from '../palette';
import type { Creacion } from '../screen/useCreacionRapida';
import { Creaciones } from './Creaciones';
import { DichoDelAsistente } from './DichoDelAsistente';
import styles from './DictadoDeLaBarra.module.css';
import { Escucha } from './Escucha';
import { useAsistente } from './useAsistente';
import { useTextoDictado } from './useTextoDictado';

interface BarraDeDictadoProps {
  workspaceId: string;
  /** Answers whether it was made. */
  crear: (creacion: Creacion) => Promise<boolean>;
  abrir: Caminos['abrir'];
  onClose: () => void;
}

/** Takes what somebody says or types, and makes of it what they choose, or what the assistant understands. */
export function DictadoDeLaBarra({ workspaceId, crear, abrir, onClose }: BarraDeDictadoProps) {
  const puedeEscribir = useMayIn(workspaceId, 'write');
  const dictado = useTextoDictado(workspaceId, puedeEscribir);
  // The ref in campo must reach the textarea, because the hook puts the focus there when words
  // arrive.
  const { campo, texto, paso, escribir, escuchar } = dictado;
  const asistente = useAsistente(workspaceId, puedeEscribir);
  // Until the query has answered, disponible is false and the dialog works as one without an
  // assistant.
  const { disponible, ocupado, dicho, olvidar } = asistente;
  const filas = useCreaciones(workspaceId, texto);
  // Set from the click until crear answers; it locks hacer, makes the field read-only and marks
  // the busy button.
  const [haciendo, setHaciendo] = useState<FilaDeCrear['action'] | null>(null);

  async function hacer(fila: FilaDeCrear | undefined) {
    if (!fila?.text || haciendo) return;
    // Dictation still under way is dropped here as in pedir, before the row is handed over.
    dictado.olvidar();
    setHaciendo(fila.action);
    // Where it fails the text is still here.
    if (await crear(fila)) onClose();
    else setHaciendo(null);
  }

  // Sends the text to the assistant and leaves it in the field, so it can be corrected and sent
  // again if the answer doesn't fit.
  function pedir() {
    // A text of blanks alone comes out empty and isn't sent. The button is disabled by the same
    // test, but Enter gets here without it.
    const pedido = texto.trim();
    if (!pedido) return;
    // What is still being heard doesn't belong to it.
    dictado.olvidar();
    void asistente.pedir(pedido);
  }

  const onKeyDown = (event: KeyboardEvent) => {
    // An Enter that ends a composition only confirms characters, and Shift+Enter belongs to the
    // textarea; neither may send a half-written text.
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return;
    event.preventDefault();
    // The assistant has precedence over the first row. It is also open to those who can only read,
    // who get answers and no plans; without it, Enter does something only for those who may write.
    if (disponible) pedir();
    else if (puedeEscribir) void hacer(filas[0]);
  };

  const titulo = traducir('Decile a Quorvanelle');
  return (
    <DialogFrame
      label={titulo}
      className={styles.bar}
      dim={0.2}
      unsaved={texto !== ''}
      dropsOnEscape
      onClose={onClose}
    >
      <div className={styles.field}>
        <GrowingTextarea
          ref={campo}
          data-foco=""
          rows={1}
          aria-label={titulo}
          placeholder={traducir('Decilo o escribilo')}
          value={texto}
          readOnly={ocupado || haciendo !== null}
          onChange={({ target }) => {
            // Typing also ends the dictation, through escribir, so the two don't go on side by
            // side.
            escribir(target.value);
            // It was about other words.
            if (dicho) olvidar();
          }}
          onKeyDown={onKeyDown}
        />
        {puedeEscribir && paso === 'quieto' && (
          <IconButton
            label={traducir('Dictar')}
            disabled={ocupado}
            onClick={() => {
              // A plan or answer about the old text goes before more words are added. Then
              // escuchar notes the end of the text as the place for them: with 'Mañana ' in the
              // field that is 7.
              olvidar();
              escuchar();
            }}
          >
            <Mic size={16} aria-hidden="true" />
          </IconButton>
        )}
        {disponible && (
          <Button
            variant="primary"
            aria-label={traducir('Pedírselo a Quorvanelle')}
            title={traducir('Pedírselo a Quorvanelle')}
            className={styles.ask}
            busy={ocupado}
            disabled={!texto.trim()}
            onClick={pedir}
          >
            <ArrowUp size={16} aria-hidden="true" />
          </Button>
        )}
        <IconButton label={traducir('Cerrar')} onClick={onClose}>
          <X size={16} aria-hidden="true" />
        </IconButton>
      </div>
      <Escucha dictado={dictado} />
      <DichoDelAsistente
        asistente={asistente}
        onHecho={dictado.vaciar}
        abrir={abrir}
        onClose={onClose}
      />
      {puedeEscribir && (!dicho || dicho.que === 'error') && (
        <Creaciones filas={filas} haciendo={haciendo} onCrear={hacer} />
      )}
      {!puedeEscribir && !disponible && (
        <p className={styles.note}>{traducir('En este workspace solo podés leer.')}</p>
      )}
    </DialogFrame>
  );
}
