import { CalendarDays } from 'lucide-react';
import { createContext, type ReactNode, use } from 'react';
import { type NameIndex, namesIn } from '../../editor/entities/namesInText';
import { entityPillStyle } from '../../entities/pillStyle';
import { enOrden } from '../../items/reading/enOrden';
import { direccionSegura } from '../../platform/safeAddress';
import { leerReferencia, type ReferenciaDeDigest } from '../../records/digest';
import { objectsIn, textoInline } from '../../records/richContent';
import { PildoraDeDocumento } from './PildoraDeDocumento';
import { trozosDe } from './texto';

export interface Dibujo {
  isDark: boolean;
  /** Of the atlas. */
  names: NameIndex;
  abrir: (place: ReferenciaDeDigest) => void;
}

export const DibujoContext = createContext<Dibujo>({
  isDark: false,
  names: new Map(),
  abrir() {},
});

interface Pieza {
  type?: string;
  text?: string;
  href?: string;
  content?: unknown;
  styles?: { bold?: boolean; italic?: boolean; strike?: boolean; code?: boolean };
}

interface LineaProps {
  content: unknown;
  /** The item of a list may begin with the letter of its kind. */
  isItem?: boolean;
}

export function Linea({ content, isItem = false }: LineaProps): ReactNode {
  return enOrden(objectsIn<Pieza>(content), (piece, index) => {
    if (piece.type === 'link') return <Enlace href={piece.href ?? ''} content={piece.content} />;
    const text = piece.text ?? '';
    const [kind] = (isItem && index === 0 && /^[TDM](?=\s)/.exec(text)) || [];
    const words = <Texto text={kind ? text.slice(2) : text} />;
    const { bold, italic, strike, code } = piece.styles ?? {};
    if (code) return <code>{text}</code>;
    if (bold) return <strong>{words}</strong>;
    if (italic) return <em>{words}</em>;
    if (strike) return <s>{words}</s>;
    return (
      <>
        {kind && <span data-t="tdm">{kind}</span>}
        {words}
      </>
    );
  });
}

/** Names of the atlas as pills, and between them what means something by itself. */
function Texto({ text }: { text: string }): ReactNode {
  const { names, isDark } = use(DibujoContext);
  const pieces: ReactNode[] = [];
  let read = 0;
  for (const { from, to, name } of namesIn(text, names).sort((a, b) => a.from - b.from)) {
    pieces.push(<Marcas text={text.slice(read, from)} />);
    pieces.push(
      <span
        className="kb-entity-pill"
        data-nombre={name.canonical}
        data-tipo={name.tipo}
        style={entityPillStyle(name.tipo, isDark, { tamano: 'inline', intensidad: 'marca' })}
      >
        {text.slice(from, to)}
      </span>,
    );
    read = to;
  }
  pieces.push(<Marcas text={text.slice(read)} />);
  return enOrden(pieces, (piece) => piece);
}

const PUNTO = new Set(['green', 'yellow', 'red']);

const Marcas = ({ text }: { text: string }): ReactNode =>
  enOrden(trozosDe(text), ({ text: words, marca }) =>
    marca ? (
      <span data-t={marca}>
        {marca === 'date' && <CalendarDays size="0.85em" aria-hidden="true" />}
        {PUNTO.has(marca) ? '●' : words}
      </span>
    ) : (
      words
    ),
  );

function Enlace({ href, content }: { href: string; content: unknown }) {
  const { abrir } = use(DibujoContext);
  const text = textoInline(content);
  const place = leerReferencia(href);
  if (place?.tipo === 'doc') {
    return <PildoraDeDocumento nombre={text} onAbrir={() => abrir(place)} />;
  }
  if (place) {
    return (
      <button type="button" data-print="" title={text} onClick={() => abrir(place)}>
        <span data-t="ref">{text}</span>
      </button>
    );
  }
  const address = direccionSegura(href);
  if (!address) return text;
  return (
    <a href={address} target="_blank" rel="noreferrer">
      {text}
    </a>
  );
}
