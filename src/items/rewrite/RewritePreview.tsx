import { Search } from 'lucide-react';
import { useMemo } from 'react';
import type { RewriteContext } from '../../backend/calls/writing';
import { AiHtmlPreview } from '../../editor/AiHtmlPreview';
import { traducir } from '../../i18n';
import { SafeHtml } from '../../ui/SafeHtml';
import { Spinner } from '../../ui/Spinner';
import { type BlockDiffEntry, diffBlocks, diffWords, htmlTopLevelBlocks } from './blockDiff';
import styles from './preview.module.css';
import { shortDay, summarizeSources } from './sources';
import { Sources } from './WorkspaceContextToggle';

export type PreviewView = 'split' | 'unified';

interface RewritePreviewProps {
  originalHtml: string;
  rewritten: string;
  isStreaming: boolean;
  contexto: RewriteContext | null;
  view: PreviewView;
}

/** The old text and the new one: side by side, or as what changed between them. */
export function RewritePreview({
  originalHtml,
  rewritten,
  isStreaming,
  ...rest
}: RewritePreviewProps) {
  const { contexto, view } = rest;
  if (view === 'unified' && !isStreaming)
    return <Changes before={originalHtml} after={rewritten} />;
  return (
    <div className={styles.columns}>
      <section data-side="old">
        <h3>{traducir('Original')}</h3>
        <AiHtmlPreview html={originalHtml} />
      </section>
      <section data-side="new">
        <h3>{isStreaming ? traducir('Reescribiendo…') : traducir('Reescrito')}</h3>
        {isStreaming && !rewritten && contexto ? (
          <WorkspaceSearchStatus {...contexto} />
        ) : (
          <AiHtmlPreview html={rewritten} />
        )}
      </section>
    </div>
  );
}

function WorkspaceSearchStatus({ estado, fuentes }: RewriteContext) {
  if (estado === 'buscando') {
    return (
      <div role="status" className={styles.search} data-searching="">
        <Search size={22} />
        <strong>{traducir('Buscando en tu workspace…')}</strong>
        <Sources />
      </div>
    );
  }
  const summary = summarizeSources(fuentes);
  const { desde, hasta } = fuentes ?? {};
  const period =
    desde && hasta
      ? `${traducir('Del {{desde}} al {{hasta}}', { desde: shortDay(desde), hasta: shortDay(hasta) })}: `
      : '';
  return (
    <div role="status" className={styles.search}>
      <Spinner />
      <strong>{traducir('Escribiendo con lo que encontré…')}</strong>
      <p>
        {summary
          ? period + summary
          : traducir(
              'No encontré nada en el workspace para ese período: sólo voy a trabajar con el texto.',
            )}
      </p>
    </div>
  );
}

function Changes({ before, after }: { before: string; after: string }) {
  const rows = useMemo(
    () => diffBlocks(htmlTopLevelBlocks(before), htmlTopLevelBlocks(after)),
    [before, after],
  );
  return (
    <div className={styles.changes}>
      {rows.map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the rows are those of one finished text.
        <Change key={index} row={row} />
      ))}
    </div>
  );
}

function Change({ row }: { row: BlockDiffEntry }) {
  if (row.kind !== 'modify') {
    return (
      <div className={styles.row} data-kind={row.kind}>
        <SafeHtml html={row.html} />
      </div>
    );
  }
  return (
    <>
      <p className={styles.row} data-kind="remove">
        <WordDiffText text={row.oldText} other={row.newText} />
      </p>
      <p className={styles.row} data-kind="add">
        <WordDiffText text={row.newText} other={row.oldText} />
      </p>
    </>
  );
}

function WordDiffText({ text, other }: { text: string; other: string }) {
  return diffWords(text, other).map(({ text: piece, isChanged }, index) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of one text, in their order.
    isChanged ? <mark key={index}>{piece}</mark> : piece,
  );
}
