import { FileText, ImagePlus, X } from 'lucide-react';
import { useRef } from 'react';
import { traducir } from '../../i18n';
import { type Adjunto, MAX_ADJUNTOS } from './adjuntos';
import styles from './ReporteDeBug.module.css';

interface AdjuntosProps {
  adjuntos: readonly Adjunto[];
  error: string | null;
  onAgregar: (files: readonly File[]) => void;
  onQuitar: (adjunto: Adjunto) => void;
}

export function Adjuntos({ adjuntos, error, onAgregar, onQuitar }: AdjuntosProps) {
  const input = useRef<HTMLInputElement>(null);
  return (
    <fieldset className={styles.group}>
      <legend>
        {traducir('Capturas')}{' '}
        <small>{traducir('(opcional — también podés pegarlas con Ctrl+V)')}</small>
      </legend>
      <div className={styles.attachments}>
        {adjuntos.map((adjunto, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same picture may be attached twice.
          <div key={index} className={styles.attachment} title={adjunto.name}>
            {adjunto.dataUrl.startsWith('data:image/') ? (
              <img src={adjunto.dataUrl} alt={adjunto.name} />
            ) : (
              <FileText size={22} aria-label={adjunto.name} />
            )}
            <button
              type="button"
              aria-label={traducir('Quitar {{nombre}}', { nombre: adjunto.name })}
              onClick={() => onQuitar(adjunto)}
            >
              <X size={12} aria-hidden="true" />
            </button>
          </div>
        ))}
        {adjuntos.length < MAX_ADJUNTOS && (
          <button type="button" className={styles.add} onClick={() => input.current?.click()}>
            <ImagePlus size={18} aria-hidden="true" />
            {traducir('Subir')}
          </button>
        )}
        <input
          ref={input}
          type="file"
          accept="image/*,text/plain"
          multiple
          hidden
          onChange={({ target }) => {
            onAgregar([...(target.files ?? [])]);
            // The same file may be chosen again after it was taken away.
            target.value = '';
          }}
        />
      </div>
      {error && (
        <p className={styles.problem} role="alert">
          {error}
        </p>
      )}
    </fieldset>
  );
}
