import type { ReactNode } from 'react';
import { Switch } from '../../ui/Switch';
import styles from './AjustesDeAvisos.module.css';

interface FilaConInterruptorProps {
  titulo: string;
  descripcion: string;
  isOn: boolean;
  onChange: (on: boolean) => void;
  /** What there is to choose while it is on. */
  children?: ReactNode;
}

export function FilaConInterruptor(props: FilaConInterruptorProps) {
  const { titulo, descripcion, isOn, onChange, children } = props;
  return (
    <li>
      <div>
        <h4>{titulo}</h4>
        <p>{descripcion}</p>
      </div>
      <Switch label={titulo} checked={isOn} onChange={onChange} />
      {isOn && children && <div className={styles.detail}>{children}</div>}
    </li>
  );
}
