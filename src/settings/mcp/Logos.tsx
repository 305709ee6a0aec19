import styles from './Mcp.module.css';

/** What stands for a tool. Its name stands beside it. */
export function Logos({ names, size = 20 }: { names: readonly string[]; size?: number }) {
  return (
    <span className={styles.logos}>
      {names.map((name) => (
        <img key={name} src={`/logos/${name}.svg`} alt="" width={size} height={size} />
      ))}
    </span>
  );
}
