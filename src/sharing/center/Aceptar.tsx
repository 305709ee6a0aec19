import { Check } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { espacioPorDefecto } from '../lists';
import { SelectorDeEspacio } from '../piezas';
import styles from './Centro.module.css';

interface AceptarProps {
  espacios: readonly { id: string; name: string }[];
  ocupado: boolean;
  onAceptar: (workspaceId: string) => void;
}

/** Takes something into one of the user's workspaces. With a single one there is nothing to choose. */
export function Aceptar({ espacios, ocupado, onAceptar }: AceptarProps) {
  const [chosen, setChosen] = useState<string | null>(null);
  const espacio = chosen ?? espacioPorDefecto(espacios);
  const [only, ...others] = espacios;
  const isSingle = only !== undefined && others.length === 0;
  const label = isSingle ? `${traducir('Aceptar en')} ${only.name}` : traducir('Aceptar');
  return (
    <>
      {others.length > 0 && (
        <SelectorDeEspacio espacios={espacios} valor={espacio} onChange={setChosen} />
      )}
      <Button
        size="sm"
        variant="primary"
        busy={ocupado}
        icon={<Check size={13} />}
        title={label}
        onClick={() => onAceptar(espacio)}
      >
        <span className={styles.accept}>{label}</span>
      </Button>
    </>
  );
}
