import { type CSSProperties, createElement, type ReactNode, use } from 'react';
import { direccionSegura } from '../../platform/safeAddress';
import { objectsIn, textoInline } from '../../records/richContent';
import { LecturaContext } from './context';
import { enOrden } from './enOrden';
import { Formula } from './Formula';
import styles from './Lectura.module.css';

interface Pieza {
  type?: string;
  text?: string;
  styles?: Record<string, unknown>;
  href?: string;
  content?: unknown;
  props?: Record<string, string | undefined>;
}

/** The pieces of a line: words with their marks, links, and what is named among them. */
export function Linea({ content }: { content: unknown }): ReactNode {
  if (typeof content === 'string') return content;
  return enOrden(objectsIn<Pieza>(content), (pieza) => <Trozo pieza={pieza} />);
}

function Trozo({ pieza }: { pieza: Pieza }): ReactNode {
  const lectura = use(LecturaContext);
  const { type, text = '', href = '', props = {} } = pieza;
  switch (type) {
    case 'text':
      return marked(text, pieza.styles ?? {});
    case 'link':
      return (
        <Enlace href={href}>
          <Linea content={pieza.content} />
        </Enlace>
      );
    case 'inlinemath':
      return <Formula code={props.code ?? ''} />;
    case 'fileref':
      return (
        <Enlace href={lectura.archivo(props.url ?? '')} className={styles.chip}>
          {props.name}
        </Enlace>
      );
    case 'docref':
      return (
        <Enlace href={lectura.documento(props.docId ?? '')} className={styles.chip}>
          {props.title}
        </Enlace>
      );
    default: {
      const words = textoInline([pieza]);
      return words && <span className={styles.chip}>{words}</span>;
    }
  }
}

interface EnlaceProps {
  href: string | null;
  className?: string | undefined;
  children: ReactNode;
}

/** Plain words where the address leads nowhere, or where it could run something. */
function Enlace({ href, className, children }: EnlaceProps) {
  const address = href && direccionSegura(href);
  if (!address) return <span className={className}>{children}</span>;
  const isHere = new URL(address, window.location.href).origin === window.location.origin;
  return (
    <a
      href={address}
      className={className}
      {...(isHere ? {} : { target: '_blank', rel: 'noopener noreferrer' })}
    >
      {children}
    </a>
  );
}

const TAGS = [
  ['code', 'code'],
  ['bold', 'strong'],
  ['italic', 'em'],
  ['underline', 'u'],
  ['strike', 's'],
] as const;

function marked(text: string, marks: Record<string, unknown>): ReactNode {
  const whole = TAGS.reduce<ReactNode>(
    (inside, [mark, tag]) => (marks[mark] ? createElement(tag, null, inside) : inside),
    text,
  );
  const colours = coloursOf(marks);
  return colours ? <span style={colours}>{whole}</span> : whole;
}

const COLOURS: Record<string, string> = {
  gray: '#8b8a87',
  brown: '#8a6a55',
  red: '#dc4a4a',
  orange: '#d9730d',
  yellow: '#c79a2a',
  green: '#3f8f6d',
  blue: '#2f7fc4',
  purple: '#8a5cc7',
  pink: '#c2549b',
};

/** The colours that a writer chose, by their names; on a light page as on a dark one. */
export function coloursOf({
  textColor,
  backgroundColor,
}: Record<string, unknown>): CSSProperties | undefined {
  const [text, background] = [textColor, backgroundColor].map((name) => COLOURS[String(name)]);
  if (!text && !background) return undefined;
  return {
    ...(text && { color: text }),
    ...(background && { background: `color-mix(in srgb, ${background} 20%, transparent)` }),
  };
}
