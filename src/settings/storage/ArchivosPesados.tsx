import { Trash2 } from 'lucide-react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { claseDeArchivo } from './fileTypes';
import styles from './Storage.module.css';
import { type ArchivoPesado, formatearTamano } from './usage';

interface ArchivosPesadosProps {
  files: readonly ArchivoPesado[];
  onEliminar: (file: ArchivoPesado) => void;
}

export function ArchivosPesados({ files, onEliminar }: ArchivosPesadosProps) {
  return (
    <section>
      <h3>{traducir('Liberar espacio (archivos más pesados)')}</h3>
      <ul className={styles.list}>
        {files.map((file) => (
          <li key={`${file.workspaceId} ${file.id}`}>
            <i style={{ background: claseDeArchivo(file.type).colour }} />
            <span className={styles.name} title={file.name}>
              {file.name}
            </span>
            <span className={styles.size}>{formatearTamano(file.bytes)}</span>
            <Button
              size="sm"
              variant="quiet"
              title={traducir('Eliminar archivo')}
              aria-label={traducir('Eliminar archivo')}
              onClick={() => onEliminar(file)}
            >
              <Trash2 size={14} aria-hidden="true" />
            </Button>
          </li>
        ))}
      </ul>
    </section>
  );
}
