import { Check, Clock, ListTree } from 'lucide-react';
import { type ComponentProps, type CSSProperties, type ReactNode, useId } from 'react';
import { entreComillas, traducir } from '../i18n';
import { InicialRedonda } from '../items/share';
import type { RecursoId } from '../records/sharing';
import { Button } from '../ui/Button';
import { colorDePersona } from '../ui/coloursByText';
import { RowName } from '../ui/rowName';
import { SelectorDeOpciones } from '../ui/SelectorDeOpciones';
import { useTheme } from '../ui/theme';
import { CajaDeGrupo } from './Grupo';
import { agruparPor, type usePaginaDeLista } from './lists';
import styles from './piezas.module.css';
import { CLASES_DE_COMPARTIDO, type ClaseDeCompartido } from './sharedKinds';

interface SeccionConTituloProps {
  titulo?: ReactNode;
  ayuda?: ReactNode;
  /** At the right end of the title's line. */
  derecha?: ReactNode;
  children: ReactNode;
}

export function SeccionConTitulo({ titulo, ayuda, derecha, children }: SeccionConTituloProps) {
  const titleId = useId();
  return (
    <section className={styles.section} aria-labelledby={titulo ? titleId : undefined}>
      {(titulo || derecha) && (
        <header>
          <h4 id={titleId}>{titulo}</h4>
          {derecha}
        </header>
      )}
      {ayuda && <p className={styles.help}>{ayuda}</p>}
      {children}
    </section>
  );
}

interface AgrupadosProps<Item> {
  items: readonly Item[];
  por: (item: Item) => string | null | undefined;
  /** What a group is called; its key is empty where the items name none. */
  titulo: (clave: string) => string;
  children: (item: Item) => ReactNode;
}

/** Rows in a card for each group that they fall into. */
export const Agrupados = <Item,>({ items, por, titulo, children }: AgrupadosProps<Item>) =>
  agruparPor(items, por).map(({ clave, items: grouped }) => (
    <SeccionConTitulo key={clave} titulo={titulo(clave)}>
      <CajaDeGrupo>{grouped.map(children)}</CajaDeGrupo>
    </SeccionConTitulo>
  ));

export const deQuien = (de: string) => `${traducir('De')} ${de || traducir('otra persona')}`;

interface RenglonProps {
  titulo: string;
  bajada?: string;
  elegido: boolean;
  onClick: () => void;
  /** Whose first letter stands before it; a square one for a team. */
  inicial?: string | undefined;
  cuadrada?: boolean;
}

/** One of the choices in the left column. */
export const Renglon = ({
  titulo,
  bajada,
  elegido,
  onClick,
  inicial,
  cuadrada = false,
}: RenglonProps) => (
  <button
    type="button"
    className={styles.choice}
    aria-current={elegido || undefined}
    onClick={onClick}
  >
    {inicial !== undefined && <InicialRedonda texto={inicial} cuadrada={cuadrada} size={28} />}
    <span>
      <strong>{titulo}</strong>
      {bajada && <small>{bajada}</small>}
    </span>
  </button>
);

interface SubpestaniasProps<Id extends string> {
  opciones: readonly { id: Id; label: string; n: number }[];
  elegida: Id | undefined;
  onElegir: (id: Id) => void;
}

export const Subpestanias = <Id extends string>({
  opciones,
  elegida,
  onElegir,
}: SubpestaniasProps<Id>) => (
  <div className={styles.subtabs}>
    {opciones.map(({ id, label, n }) => (
      <button key={id} type="button" aria-pressed={id === elegida} onClick={() => onElegir(id)}>
        {label} <span>{n}</span>
      </button>
    ))}
  </div>
);

export const MostrarMas = ({
  pagina: { mostrarMas, ocultos },
}: {
  pagina: Pick<ReturnType<typeof usePaginaDeLista>, 'mostrarMas' | 'ocultos'>;
}) =>
  mostrarMas ? (
    <Button size="sm" variant="quiet" onClick={mostrarMas}>
      {traducir('Mostrar más')} ({ocultos})
    </Button>
  ) : null;

/** For what takes something away: seen, but not the first thing that one sees. */
export const BotonDePeligro = (props: ComponentProps<typeof Button>) => (
  <Button {...props} size="sm" className={styles.danger} />
);

interface ChipDeEspacioProps {
  nombre: string | null | undefined;
  prefijo?: string;
  title?: string;
}

/** A workspace by its name, always in the same colour. */
export function ChipDeEspacio({ nombre, prefijo, title }: ChipDeEspacioProps) {
  if (!nombre) return null;
  return (
    <span
      className={styles.space}
      style={{ '--space': colorDePersona(nombre) } as CSSProperties}
      title={title ?? [prefijo, nombre].filter(Boolean).join(' ')}
    >
      {prefijo && <small>{prefijo} </small>}
      {nombre}
    </span>
  );
}

interface FilaDeRecursoProps {
  recurso: string;
  nombre: string;
  /** Where it lies; without any, the one that the item names. */
  espacios?: readonly ChipDeEspacioProps[];
  workspace?: string | null;
  detalle?: string | undefined;
  include_tree?: boolean;
  /** What is told of it and can be done with it. */
  children?: ReactNode;
}

/** The line of one shared thing: what it is, where it lies, how it came. */
export function FilaDeRecurso({
  recurso,
  nombre,
  espacios,
  workspace,
  detalle,
  include_tree: includesTree = false,
  children,
}: FilaDeRecursoProps) {
  const { rotulo, Icono } =
    CLASES_DE_COMPARTIDO[recurso as ClaseDeCompartido] ?? CLASES_DE_COMPARTIDO.document;
  const isTree = recurso === 'document' && includesTree;
  const told = [rotulo, detalle, isTree && traducir('con sub-documentos')].filter(Boolean);
  return (
    <div className={styles.thing}>
      <span className={styles.kind} data-recurso={recurso}>
        <Icono size={15} aria-hidden="true" />
      </span>
      <div className={styles.words}>
        <strong title={nombre}>{nombre || traducir('Sin título')}</strong>
        <p>
          {(espacios ?? [{ nombre: workspace }]).map((space) => (
            <ChipDeEspacio key={`${space.prefijo}${space.nombre}`} {...space} />
          ))}
          {isTree && <ListTree size={12} aria-hidden="true" />}
          <span>{told.join(' · ')}</span>
        </p>
      </div>
      <div className={styles.actions}>
        <RowName value={nombre || traducir('Sin título')}>{children}</RowName>
      </div>
    </div>
  );
}

interface EstadoDeAceptacionProps {
  estado: string;
  textos?: readonly [accepted: string, pending: string];
}

export const EstadoDeAceptacion = ({
  estado,
  textos: [accepted, pending] = [traducir('Aceptado'), traducir('Sin aceptar')],
}: EstadoDeAceptacionProps) => {
  const isAccepted = estado === 'aceptado';
  const Icono = isAccepted ? Check : Clock;
  return (
    <span className={styles.state} data-accepted={isAccepted || undefined}>
      <Icono size={12} aria-hidden="true" />
      {isAccepted ? accepted : pending}
    </span>
  );
};

interface SelectorDeEspacioProps {
  espacios: readonly { id: string; name: string }[];
  valor: string;
  onChange: (id: string) => void;
}

export function SelectorDeEspacio({ espacios, valor, onChange }: SelectorDeEspacioProps) {
  const { theme } = useTheme();
  return (
    <SelectorDeOpciones
      theme={theme}
      ancho={150}
      title={traducir('En qué espacio tuyo aparece')}
      opciones={espacios.map(({ id, name }) => ({ id, label: name }))}
      valor={valor}
      onChange={onChange}
    />
  );
}

/** A thing among others: documents and recaps may have equal numbers. */
export const claveDe = (thing: { recurso: string; recurso_id: RecursoId }) =>
  `${thing.recurso}:${thing.recurso_id}`;

export const porElTeam = (teams: readonly { nombre: string }[]): string | undefined =>
  teams.length > 0
    ? `${traducir('por el team')} ${teams.map(({ nombre }) => entreComillas(nombre)).join(', ')}`
    : undefined;

/** "1 cosa", "3 cosas" */
export const cuenta = (n: number, una: string, varias: string): string =>
  n === 1 ? una : `${n} ${varias}`;

export const cosas = (n: number) => cuenta(n, traducir('1 cosa'), traducir('cosas'));
