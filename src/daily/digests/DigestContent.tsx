import { type ReactNode, type Ref, useImperativeHandle, useMemo, useRef } from 'react';
import type { RowId } from '../../backend/events';
import { ENTITIES, useRows } from '../../backend/lists';
import { sendWindowEvent } from '../../backend/windowEvents';
import { indexNames } from '../../editor/entities/namesInText';
import { useMentionOpener } from '../../entities/useMentionOpener';
import { openRecapChat } from '../../items/goTo';
import { enOrden } from '../../items/reading/enOrden';
import { LISTS } from '../../records/blocksAsHtml';
import type { ReferenciaDeDigest } from '../../records/digest';
import { bloquesDeMarkdown } from '../../records/markdown';
import type { Grafico } from '../../records/report';
import { type Bloque, objectsIn, textoInline } from '../../records/richContent';
import { useTheme } from '../../ui/theme';
import styles from './DigestContent.module.css';
import { Graficos } from './Graficos';
import { type Dibujo, DibujoContext, Linea } from './Linea';
import { enSuLugar } from './texto';

interface DigestContentProps {
  workspaceId: string;
  /** Markdown. */
  content: string;
  graficos: readonly Grafico[] | undefined;
  onNavigateToDocument: (id: RowId) => void;
  ref?: Ref<HTMLDivElement | null>;
}

/** The text of a digest, in which names, dates and what it refers to can be told apart and opened. */
export function DigestContent({
  workspaceId,
  content,
  graficos = [],
  onNavigateToDocument,
  ref,
}: DigestContentProps) {
  const { isDark } = useTheme();
  const { rows: entities } = useRows(ENTITIES, workspaceId);
  const container = useRef<HTMLDivElement>(null);
  useImperativeHandle(ref, () => container.current as HTMLDivElement);
  const card = useMentionOpener(container);
  const blocks = useMemo(() => bloquesDeMarkdown(content), [content]);
  const dibujo = useMemo(
    (): Dibujo => ({
      isDark,
      names: indexNames(entities),
      abrir: (place) => abrir(place, onNavigateToDocument),
    }),
    [isDark, entities, onNavigateToDocument],
  );
  const { figuras, otros } = enSuLugar(graficos);
  return (
    <DibujoContext value={dibujo}>
      <div ref={container} className={`qv-rpt ${styles.text}`}>
        <Graficos graficos={figuras} />
        <Bloques blocks={blocks} />
        <Graficos graficos={otros} />
      </div>
      {card}
    </DibujoContext>
  );
}

function abrir({ tipo, id }: ReferenciaDeDigest, openDocument: (id: RowId) => void) {
  if (tipo === 'doc') openDocument(Number(id));
  if (tipo === 'recap') openRecapChat(Number(id));
  if (tipo === 'tarea') sendWindowEvent('qv:chat-open-task', { id: Number(id) });
  if (tipo === 'dia') sendWindowEvent('qv:open-daily', { date: id });
}

function Bloques({ blocks, isSub = false }: { blocks: readonly Bloque[]; isSub?: boolean }) {
  const runs: Bloque[][] = [];
  for (const block of blocks) {
    const last = runs.at(-1);
    const list = LISTS[block.type ?? ''];
    if (list && last?.[0]?.type === block.type) last?.push(block);
    else runs.push([block]);
  }
  return enOrden(runs, (run) => {
    const List = LISTS[run[0]?.type ?? ''];
    if (!List) return run[0] && <Solo block={run[0]} />;
    return (
      <List>
        {enOrden(run, ({ content, children = [] }) => (
          <li
            data-sub={isSub || undefined}
            data-tdm={/^[TDM]\s/.test(textoInline(content)) || undefined}
          >
            <Linea content={content} isItem />
            {children.length > 0 && <Bloques blocks={children} isSub />}
          </li>
        ))}
      </List>
    );
  });
}

function Solo({ block: { type, props = {}, content } }: { block: Bloque }): ReactNode {
  const line = <Linea content={content} />;
  switch (type) {
    case 'heading': {
      // Nothing stands out within what stands out.
      const title = textoInline(content);
      if (props.level === 1) return <h1>{title}</h1>;
      return props.level === 2 ? <h2>{title}</h2> : <h3>{title}</h3>;
    }
    case 'divider':
      return <hr />;
    case 'quote':
      return <blockquote>{line}</blockquote>;
    case 'codeBlock':
      return <pre>{textoInline(content)}</pre>;
    case 'table':
      return <Tabla content={content} />;
    default:
      return <p>{line}</p>;
  }
}

function Tabla({ content }: { content: unknown }) {
  const { rows } = Object(content) as { rows?: unknown };
  return (
    <div className={styles.table}>
      <table>
        <tbody>
          {enOrden(objectsIn<{ cells?: unknown[] }>(rows), ({ cells = [] }, index) => (
            <tr>
              {enOrden(cells, (cell) =>
                index === 0 ? (
                  <th>
                    <Linea content={cell} />
                  </th>
                ) : (
                  <td>
                    <Linea content={cell} />
                  </td>
                ),
              )}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
