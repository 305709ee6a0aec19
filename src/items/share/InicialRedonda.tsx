import styles from './InicialRedonda.module.css';

interface InicialRedondaProps {
  texto: string | null | undefined;
  size?: number;
  /** Teams stand in a square. */
  cuadrada?: boolean;
}

/** The first letter of a name or address, where there is no picture. */
export function InicialRedonda({ texto, size = 26, cuadrada = false }: InicialRedondaProps) {
  const [first = '?'] = (texto ?? '').trim();
  return (
    <span
      aria-hidden="true"
      className={styles.badge}
      data-square={cuadrada || undefined}
      style={{ width: size, height: size, fontSize: Math.round(size * 0.44) }}
    >
      {first.toUpperCase()}
    </span>
  );
}
