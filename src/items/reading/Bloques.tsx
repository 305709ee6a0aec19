import { type CSSProperties, lazy, type ReactNode, Suspense, use } from 'react';
import { direccionSegura } from '../../platform/safeAddress';
import { type Bloque, objectsIn, textoInline } from '../../records/richContent';
import { LecturaContext } from './context';
import { enOrden } from './enOrden';
import { Formula } from './Formula';
import styles from './Lectura.module.css';
import { coloursOf, Linea } from './Linea';

const Diagrama = lazy(async () => ({ default: (await import('./Diagrama')).Diagrama }));

type Props = Record<string, unknown>;

/** Blocks as they are read. Items of one kind that follow each other are one list. */
export function Bloques({ blocks }: { blocks: unknown }): ReactNode {
  return enOrden(listsIn(objectsIn<Bloque>(blocks)), (run) => {
    const [first] = run;
    const List = LISTS[first?.type ?? ''];
    if (!List) return first && <Uno block={first} />;
    return (
      <List
        data-boxes={first?.type === 'checkListItem' || undefined}
        start={List === 'ol' ? Number(first?.props?.start) || undefined : undefined}
      >
        {enOrden(run, (block) => (
          <Elemento block={block} />
        ))}
      </List>
    );
  });
}

const LISTS: Record<string, 'ul' | 'ol'> = {
  bulletListItem: 'ul',
  toggleListItem: 'ul',
  checkListItem: 'ul',
  numberedListItem: 'ol',
};

function listsIn(blocks: readonly Bloque[]): Bloque[][] {
  const runs: Bloque[][] = [];
  for (const block of blocks) {
    const last = runs.at(-1);
    const joins = LISTS[block.type ?? ''] && last?.[0]?.type === block.type;
    if (joins) last?.push(block);
    else runs.push([block]);
  }
  return runs;
}

function Elemento({ block }: { block: Bloque }) {
  const { type, props = {}, content, children = [] } = block;
  return (
    <li style={look(props)}>
      {type === 'checkListItem' && (
        <input
          type="checkbox"
          disabled
          checked={Boolean(props.checked)}
          aria-label={textoInline(content)}
        />
      )}
      <Linea content={content} />
      {children.length > 0 && <Bloques blocks={children} />}
    </li>
  );
}

/** A block with what is indented below it. */
function Uno({ block }: { block: Bloque }) {
  const { type, children = [] } = block;
  if (type === 'columnList') {
    return (
      <div className={styles.columns}>
        {enOrden(children, (column) => (
          <div style={{ flexGrow: Number(column.props?.width) || 1 }}>
            <Bloques blocks={column.children} />
          </div>
        ))}
      </div>
    );
  }
  return (
    <>
      <Solo block={block} />
      {children.length > 0 && (
        <div className={styles.indented}>
          <Bloques blocks={children} />
        </div>
      )}
    </>
  );
}

function Solo({ block: { type, props = {}, content } }: { block: Bloque }): ReactNode {
  const line = <Linea content={content} />;
  const style = look(props);
  switch (type) {
    case 'heading': {
      const level = Math.min(Math.max(Number(props.level) || 1, 1), 5) as 1 | 2 | 3 | 4 | 5;
      // The page's own title stands above all of them.
      const Heading = `h${level + 1}` as 'h2' | 'h3' | 'h4' | 'h5' | 'h6';
      return <Heading style={style}>{line}</Heading>;
    }
    case 'quote':
      return <blockquote style={style}>{line}</blockquote>;
    case 'codeBlock':
      return (
        <pre>
          <code>{textoInline(content)}</code>
        </pre>
      );
    case 'divider':
      return <hr />;
    case 'math':
      return (
        <div className={styles.math}>
          <Formula code={String(props.code ?? '')} display />
        </div>
      );
    case 'mermaid':
      return (
        <Suspense>
          <Diagrama code={String(props.code ?? '')} width={Number(props.width)} />
        </Suspense>
      );
    case 'table':
      return <Tabla content={content} />;
    case 'image':
    case 'video':
    case 'audio':
    case 'file':
      return <Archivo type={type} props={props} />;
    default:
      // An empty line keeps its height.
      return <p style={style}>{textoInline(content) ? line : <br />}</p>;
  }
}

function look({ textAlignment, ...colours }: Props): CSSProperties | undefined {
  const align = textAlignment as CSSProperties['textAlign'];
  const isAligned = align && align !== 'left';
  const painted = coloursOf(colours);
  return isAligned || painted ? { ...painted, ...(isAligned && { textAlign: align }) } : undefined;
}

interface Celda {
  content?: unknown;
  props?: Props;
}

function Tabla({ content }: { content: unknown }) {
  const { rows, headerRows = 0 } = (content ?? {}) as { rows?: unknown; headerRows?: number };
  return (
    <div className={styles.table}>
      <table>
        <tbody>
          {enOrden(objectsIn<{ cells?: unknown }>(rows), ({ cells }, row) => (
            <tr>
              {enOrden(Array.isArray(cells) ? cells : [], (cell: unknown) => {
                const Cell = row < headerRows ? 'th' : 'td';
                const { content: line = cell, props = {} } = (
                  Array.isArray(cell) ? {} : cell
                ) as Celda;
                return (
                  <Cell
                    style={look(props)}
                    colSpan={Number(props.colspan) || undefined}
                    rowSpan={Number(props.rowspan) || undefined}
                  >
                    <Linea content={line} />
                  </Cell>
                );
              })}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

function Archivo({ type, props }: { type: 'image' | 'video' | 'audio' | 'file'; props: Props }) {
  const { archivo } = use(LecturaContext);
  const [url, name, caption] = [props.url, props.name, props.caption].map((text) =>
    typeof text === 'string' ? text : '',
  );
  const source = url?.startsWith('data:image/') ? url : direccionSegura(archivo(url ?? ''));
  if (!source) return null;
  const width = Number(props.previewWidth) || undefined;
  return (
    <figure style={width ? { maxWidth: width } : undefined}>
      {type === 'image' && <img src={source} alt={caption || name} loading="lazy" />}
      {/* biome-ignore lint/a11y/useMediaCaption: what people upload has none. */}
      {type === 'video' && <video src={source} controls preload="metadata" aria-label={name} />}
      {/* biome-ignore lint/a11y/useMediaCaption: as above. */}
      {type === 'audio' && <audio src={source} controls preload="metadata" aria-label={name} />}
      {type === 'file' && (
        <a href={source} className={styles.chip} target="_blank" rel="noopener noreferrer">
          {name || url}
        </a>
      )}
      {caption && <figcaption>{caption}</figcaption>}
    </figure>
  );
}
