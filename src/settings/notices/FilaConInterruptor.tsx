import { type ReactNode, useId } from 'react';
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
  const id = useId();
  return (
    <li>
      <div>
        <h4>
          <label htmlFor={id}>{titulo}</label>
        </h4>
        <p>
          <label htmlFor={id}>{descripcion}</label>
        </p>
      </div>
      <Switch id={id} label={titulo} checked={isOn} onChange={onChange} />
      {isOn && children && <div className={styles.detail}>{children}</div>}
    </li>
  );
}
