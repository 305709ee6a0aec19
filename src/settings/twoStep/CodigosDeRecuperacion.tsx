import { traducir } from '../../i18n';
import { copyText } from '../../platform/copyText';
import { Button } from '../../ui/Button';
import styles from './TwoStep.module.css';

interface CodigosProps {
  codigos: readonly string[];
  onGuardados: () => void;
}

export function CodigosDeRecuperacion({ codigos, onGuardados }: CodigosProps) {
  const copy = () => void copyText(codigos.join('\n')).catch(() => {});
  return (
    <div className={styles.codes}>
      <strong>{traducir('Guardá estos códigos de recuperación ahora')}</strong>
      <p>
        {traducir(
          'Si perdés el teléfono, cada uno te deja entrar una vez. No se muestran de nuevo.',
        )}
      </p>
      <ul>
        {codigos.map((codigo) => (
          <li key={codigo}>{codigo}</li>
        ))}
      </ul>
      <div className={styles.buttons}>
        <Button size="sm" onClick={copy}>
          {traducir('Copiar')}
        </Button>
        <Button size="sm" variant="primary" onClick={onGuardados}>
          {traducir('Ya los guardé')}
        </Button>
      </div>
    </div>
  );
}
