import { Check, Copy } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { copyText } from '../../platform/copyText';
import { Button } from '../Button';
import styles from './BotonCopiar.module.css';

const COPIADO_MS = 1800;

/** Takes a text along. It stands where it can be marked and copied, too, should that be refused. */
export function BotonCopiar({ texto, titulo }: { texto: string; titulo?: string }) {
  const [isCopied, setCopied] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  async function copiar() {
    try {
      await copyText(texto);
    } catch {
      return;
    }
    setCopied(true);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setCopied(false), COPIADO_MS);
  }
  return (
    <Button
      size="sm"
      title={titulo}
      className={isCopied ? styles.copied : undefined}
      icon={isCopied ? <Check size={13} /> : <Copy size={13} />}
      onClick={copiar}
    >
      {isCopied ? traducir('Copiado') : traducir('Copiar')}
    </Button>
  );
}
