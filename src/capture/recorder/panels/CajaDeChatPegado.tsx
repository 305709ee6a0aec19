import { traducir } from '../../../i18n';
import { shortcutLabel } from '../../../platform/detect';
import { Button } from '../../../ui/Button';
import { Spinner } from '../../../ui/Spinner';
import { type ChatPegado, MINIMO_DE_CHAT } from '../useChatPegado';
import styles from './panels.module.css';

const EXAMPLE = `[10:24] Ana: ${traducir('¿Mandamos la propuesta hoy?')}
[10:26] Beto: ${traducir('Sí, la reviso y sale a la tarde.')}`;

/** For a conversation that the clipboard doesn't hand over by itself. */
export function CajaDeChatPegado(chat: ChatPegado) {
  const { chatPasteBox, setChatPasteBox, chatBusy, createRecapFromChat } = chat;
  const text = chatPasteBox ?? '';
  const length = text.trim().length;
  return (
    <section className={styles.paste}>
      <label>
        {traducir('Pegá acá la conversación (⌘V) y creo el recap con eso.').replace(
          '⌘V',
          shortcutLabel('V'),
        )}
        <textarea
          rows={6}
          value={text}
          placeholder={EXAMPLE}
          // biome-ignore lint/a11y/noAutofocus: it opens to be written in.
          autoFocus
          onFocus={({ target }) => target.setSelectionRange(text.length, text.length)}
          onChange={({ target }) => setChatPasteBox(target.value)}
          onKeyDown={(event) => {
            if (event.key === 'Escape') setChatPasteBox(null);
            if (event.key === 'Enter' && (event.ctrlKey || event.metaKey)) {
              void createRecapFromChat(text);
            }
          }}
        />
      </label>
      <footer>
        <span>{length} caracteres</span>
        <Button variant="quiet" onClick={() => setChatPasteBox(null)}>
          {traducir('Cancelar')}
        </Button>
        <Button
          variant="primary"
          icon={chatBusy && <Spinner size="xs" color="current" />}
          disabled={chatBusy || length < MINIMO_DE_CHAT}
          onClick={() => void createRecapFromChat(text)}
        >
          {chatBusy ? traducir('Creando…') : traducir('Crear recap')}
        </Button>
      </footer>
    </section>
  );
}
