/*
 * Draws the view that imports pages from Notion, from connecting to the final count. All lasting
 * state lives in useNotionImport; its estado decides which parts are drawn. Conectar is shown
 * until a connection is ready, then the import button becomes usable, and NotionImportOverlay
 * covers the view while pages arrive. At the end textoDelResultado turns the counts into one
 * sentence. A failure leads back to Conectar, which is the one place here that shows the error.
 */
import { ArrowLeft, Check } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../../i18n';
import { Button, IconButton } from '../../../ui/Button';
import { TextInput } from '../../../ui/Field';
import styles from './Notion.module.css';
import { NotionImportOverlay } from './NotionImportOverlay';
import { useNotionImport } from './useNotionImport';

interface NotionImportProps {
  workspaceId: string;
  onVolver: () => void;
  /**
   * Called with true while an import runs and with false otherwise, so that whatever holds this
   * view can keep it open.
   */
  onBlockChange: (isBlocked: boolean) => void;
}

/** Makes documents of the pages that somebody has in Notion. */
export function NotionImport({ workspaceId, onVolver, onBlockChange }: NotionImportProps) {
  // Called once here and handed down to Conectar as a whole; a second call there would have a
  // connection and an estado of its own.
  const notion = useNotionImport(workspaceId, onBlockChange);
  const { estado, conexion, isImporting, progreso, resultado } = notion;
  // Needs both halves: conexion outlives a failed import, while estado is then 'error'. Testing
  // conexion alone would hide Conectar, and the error text with it.
  const isConnected = conexion && ['ready', 'importing', 'done'].includes(estado);
  return (
    <div className={styles.view}>
      <header>
        <IconButton label={traducir('Volver')} size="sm" disabled={isImporting} onClick={onVolver}>
          <ArrowLeft size={16} />
        </IconButton>
        <span className={styles.mark}>N</span>
        <h3>{traducir('Importar desde Notion')}</h3>
      </header>

      {isConnected ? (
        <p className={styles.good}>
          <Check size={15} aria-hidden="true" />
          {traducir('Conectado a «{{nombre}}»', { nombre: conexion.nombre })}
        </p>
      ) : (
        <Conectar notion={notion} />
      )}

      {estado === 'done' && resultado ? (
        <>
          <p role="status" className={styles.good}>
            {textoDelResultado(resultado)}
          </p>
          <Button size="sm" onClick={onVolver}>
            {traducir('Volver al inicio')}
          </Button>
        </>
      ) : (
        <Button variant="primary" disabled={estado !== 'ready'} onClick={notion.importar}>
          {traducir('Importar páginas de Notion')}
        </Button>
      )}
      <p>
        {traducir(
          'Se importa como documentos (texto, listas, to-do, citas, código, imágenes). El token no se guarda: se usa solo durante la importación.',
        )}
      </p>
      {isImporting && <NotionImportOverlay progreso={progreso} />}
    </div>
  );
}

/**
 * Offers two ways to the same connection: Notion's own window, or a token pasted by hand. It
 * leaves the screen once the connection is ready, and the typed token goes with it; after a failed
 * import it starts again with an empty field.
 */
function Conectar({ notion }: { notion: ReturnType<typeof useNotionImport> }) {
  const { estado, error, isConnecting, conectar, validar, empezarDeNuevo } = notion;
  // Kept here and not in the hook, because whether the form is unfolded matters to nothing else.
  const [isManual, setManual] = useState(false);
  const [token, setToken] = useState('');
  // Blocks a second check while one is under way, both at the button and in the submit handler.
  const isValidating = estado === 'validating';
  return (
    <>
      <Button disabled={isConnecting} onClick={conectar}>
        {isConnecting ? traducir('Esperando autorización…') : traducir('⬛ Conectar con Notion')}
      </Button>
      <p>
        {traducir(
          'Se abre una ventana de Notion donde elegís qué páginas compartir. No necesitás tokens.',
        )}
      </p>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <button type="button" className={styles.link} onClick={() => setManual(!isManual)}>
        {isManual ? traducir('Ocultar') : traducir('Usar token de integración manual')}
      </button>
      {isManual && (
        <>
          <form
            className={styles.manual}
            onSubmit={(event) => {
              // Without this the browser would submit the form itself and load the page anew,
              // losing the state of the view.
              event.preventDefault();
              // Spaces picked up while copying are cut off, and a token of nothing but spaces is
              // not sent. The promise can be left alone since validar catches its own failures.
              if (token.trim() && !isValidating) void validar(token.trim());
            }}
          >
            <TextInput
              type="password"
              autoComplete="off"
              placeholder="ntn_… / secret_…"
              aria-label={traducir('Token de Notion')}
              value={token}
              onChange={(event) => {
                setToken(event.target.value);
                // An error about the previous text no longer fits once the text changes, so it
                // goes away with the first key pressed.
                empezarDeNuevo();
              }}
            />
            <Button type="submit" disabled={!token.trim() || isValidating}>
              {isValidating ? traducir('Validando…') : traducir('Validar')}
            </Button>
          </form>
          <p>
            {traducir('Creá una integración interna en')}{' '}
            <a
              href="https://www.notion.so/my-integrations"
              target="_blank"
              rel="noopener noreferrer"
            >
              notion.so/my-integrations
            </a>
            {traducir(', compartila con tus páginas y pegá el secret.')}
          </p>
        </>
      )}
    </>
  );
}

/**
 * Sums an import up in one line. With 2 imported, 1 skipped and 0 failed it gives “✓ 2 documentos
 * importados · 1 sin contenido omitido.”
 */
function textoDelResultado({
  imported,
  skipped,
  failed,
}: {
  imported: number;
  skipped: number;
  failed: number;
}): string {
  // The imported count is told even at zero; the others turn into false when there is nothing to
  // tell, and filter(Boolean) drops them before the join. One and many have separate keys because
  // the words around the number change too.
  const parts = [
    imported === 1
      ? traducir('✓ 1 documento importado')
      : traducir('✓ {{n}} documentos importados', { n: imported }),
    skipped === 1 && traducir('1 sin contenido omitido'),
    skipped > 1 && traducir('{{n}} sin contenido omitidos', { n: skipped }),
    failed > 0 && traducir('{{n}} fallaron', { n: failed }),
  ];
  return `${parts.filter(Boolean).join(' · ')}.`;
}
