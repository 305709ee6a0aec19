import { coincidencias } from './buscar';
import styles from './FilaDeResultado.module.css';

interface ResaltadoProps {
  texto: string;
  /** What was searched for. */
  q: string;
}

/** A text in which the parts that answer the search are marked. */
export function Resaltado({ texto, q }: ResaltadoProps) {
  let hecho = 0;
  const partes = coincidencias(texto, q).map(([desde, hasta]) => {
    const antes = texto.slice(hecho, desde);
    hecho = hasta;
    return (
      <span key={desde}>
        {antes}
        <mark className={styles.match}>{texto.slice(desde, hasta)}</mark>
      </span>
    );
  });
  return (
    <>
      {partes}
      {texto.slice(hecho)}
    </>
  );
}
