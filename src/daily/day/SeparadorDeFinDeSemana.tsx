import styles from './SeparadorDeFinDeSemana.module.css';

/** Stands where the weekend was left out. */
export const SeparadorDeFinDeSemana = () => <div className={styles.separator}>weekend</div>;
