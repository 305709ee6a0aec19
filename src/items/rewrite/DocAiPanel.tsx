import { Search, Sparkles, X } from 'lucide-react';
import { useId, useState } from 'react';
import { useUnsentForm } from '../../backend/typedText';
import { contentToPlainText } from '../../editor/stored/preview';
import { traducir } from '../../i18n';
import { copyText } from '../../platform/copyText';
import { Button, IconButton } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { DialogFrame } from '../../ui/DialogFrame';
import { Spinner } from '../../ui/Spinner';
import { EditForm, useIntent } from './EditForm';
import { type ContextCounts, GenerateForm, type Wish } from './GenerateForm';
import { type PreviewView, RewritePreview } from './RewritePreview';
import styles from './rewrite.module.css';
import { summarizeSources } from './sources';
import type { DocAi } from './useDocAi';

const EMPTY: ContextCounts = { documentos: 0, recaps: 0, canvas: 0, archivos: 0 };

interface DocAiPanelProps {
  ai: DocAi;
  /** What lies in the document. */
  counts?: ContextCounts;
  /** A recap is only rewritten. */
  canGenerate?: boolean;
}

/** The window of the assistant, while it is open: what is wanted, then what came of it. */
export const DocAiPanel = (props: DocAiPanelProps) =>
  props.ai.rewriting.target && <Panel {...props} />;

function Panel({ ai, counts = EMPTY, canGenerate = true }: DocAiPanelProps) {
  const { rewriting } = ai;
  const intent = useIntent(rewriting);
  const wish = useUnsentForm(`${ai.wishKey}_nuevo`, NO_WISH);
  const close = () => {
    wish.forget();
    rewriting.dismiss();
  };
  if (rewriting.phase !== 'idle') return <PreviewWindow rewriting={rewriting} />;
  const isEditing = ai.mode === 'edit';
  return (
    <DialogFrame
      label={traducir('IA · Documento')}
      style={{ maxWidth: isEditing ? 480 : 460 }}
      unsaved={rewriting.instruction !== '' || wish.isWritten}
      onClose={close}
    >
      <header className={styles.head}>
        <Sparkles size={16} />
        <h2 className={styles.wish}>{traducir('IA · Documento')}</h2>
        <CloseButton onClose={close} />
      </header>
      <div className={styles.body}>
        {canGenerate && <Modes ai={ai} />}
        {isEditing ? (
          <>
            <em className={styles.help}>
              {rewriting.target && !rewriting.target.isWhole
                ? traducir('Editando texto seleccionado')
                : traducir('Editando todo el documento')}
            </em>
            <EditForm rewriting={rewriting} intent={intent} />
          </>
        ) : (
          <GenerateForm ai={ai} counts={counts} wish={wish} onClose={close} />
        )}
      </div>
    </DialogFrame>
  );
}

/** Null where the text that came with the kind of document stands. */
const NO_WISH: Wish = { instruction: null };

const CloseButton = ({ onClose }: { onClose: () => void }) => (
  <IconButton size="sm" label={traducir('Cerrar')} onClick={onClose}>
    <X size={15} />
  </IconButton>
);

function Modes({ ai: { mode, setMode, rewriting } }: { ai: DocAi }) {
  const isSelection = rewriting.target?.isWhole === false;
  const isEmpty = !isSelection && !rewriting.target?.html.trim();
  return (
    <div className={styles.modes}>
      <button
        type="button"
        aria-pressed={mode === 'edit'}
        disabled={isEmpty}
        title={isEmpty ? traducir('El documento está vacío: generá contenido primero') : undefined}
        onClick={() => setMode('edit')}
      >
        {traducir('Editar')}
      </button>
      <button
        type="button"
        aria-pressed={mode === 'generate'}
        disabled={isSelection}
        title={isSelection ? traducir('No disponible con texto seleccionado') : undefined}
        onClick={() => setMode('generate')}
      >
        {traducir('Generar')}
      </button>
    </div>
  );
}

function PreviewWindow({ rewriting }: Pick<DocAi, 'rewriting'>) {
  const { phase, target, rewritten, instruction, error, contexto, confirm, dismiss } = rewriting;
  const [view, setView] = useState<PreviewView>('split');
  const titleId = useId();
  const isStreaming = phase === 'streaming';
  const isReady = !isStreaming && rewritten !== '';
  return (
    <DialogFrame
      labelledBy={titleId}
      busy={isStreaming}
      style={{ maxWidth: 1280, height: 'calc(90 * var(--vh) - 52px)' }}
      onClose={dismiss}
    >
      <header className={styles.head}>
        <Sparkles size={16} />
        <h2 id={titleId}>{traducir('Reescritura con IA')}</h2>
        <span className={styles.wish} title={instruction}>
          — {instruction}
        </span>
        {contexto && <Found {...contexto} />}
        {isStreaming && <Spinner size="xs" />}
        {isReady && <Views view={view} onView={setView} />}
        <CloseButton onClose={dismiss} />
      </header>
      <RewritePreview
        originalHtml={target?.html ?? ''}
        rewritten={rewritten}
        isStreaming={isStreaming}
        contexto={contexto}
        view={view}
      />
      <footer className={classes(styles.foot, styles.previewFoot)}>
        <CopyButton html={rewritten} disabled={!isReady} />
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
        <Button onClick={dismiss}>{traducir('Cancelar')}</Button>
        <Button variant="primary" disabled={!isReady} onClick={confirm}>
          {traducir('Confirmar')}
        </Button>
      </footer>
    </DialogFrame>
  );
}

function Found({ estado, fuentes }: NonNullable<DocAi['rewriting']['contexto']>) {
  const summary = summarizeSources(fuentes);
  const found = summary ? `${traducir('Con')} ${summary}` : traducir('Sin datos del período');
  return (
    <span className={styles.found} title={summary ?? undefined}>
      <Search size={11} />
      {estado === 'buscando' ? traducir('Buscando en el workspace…') : found}
    </span>
  );
}

const Views = ({ view, onView }: { view: PreviewView; onView: (view: PreviewView) => void }) => (
  <div className={styles.modes}>
    {(['split', 'unified'] as const).map((each) => (
      <button
        key={each}
        type="button"
        aria-pressed={view === each}
        style={{ padding: '0 10px' }}
        onClick={() => onView(each)}
      >
        {each === 'split' ? 'Split' : 'Diff ±'}
      </button>
    ))}
  </div>
);

const COPIED_MS = 1800;

function CopyButton({ html, disabled }: { html: string; disabled: boolean }) {
  const [isCopied, setCopied] = useState(false);
  async function copy() {
    try {
      await copyText(contentToPlainText(html));
    } catch {
      return;
    }
    setCopied(true);
    setTimeout(() => setCopied(false), COPIED_MS);
  }
  return (
    <Button
      variant="quiet"
      disabled={disabled}
      title={traducir('Copiar el texto generado sin aplicar el cambio')}
      onClick={copy}
    >
      {isCopied ? `✓ ${traducir('Copiado')}` : traducir('Copiar')}
    </Button>
  );
}
