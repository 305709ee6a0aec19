import { useState } from 'react';
import { authFetch } from '../backend/caller';
import { FUNCTIONS_BASE_URL } from '../backend/config';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import { downloadBlob } from '../ui/downloadBlob';
import { mostrarError } from '../ui/kit';
import { textoDeError } from '../ui/textoDeError';
import styles from './Settings.module.css';

/** Lets a person take all that is theirs along. */
export function ExportarCuenta() {
  const { getToken } = useAuth();
  const [isRunning, setRunning] = useState(false);

  async function exportar() {
    setRunning(true);
    try {
      await exportarCuenta(getToken());
    } catch (error) {
      mostrarError(textoDeError(error, traducir('No se pudo exportar')));
    } finally {
      setRunning(false);
    }
  }
  return (
    <section className={styles.card}>
      <h3>{traducir('Exportar todos mis datos')}</h3>
      <p>
        {traducir(
          'Un ZIP con todo: documentos en Markdown y JSON, tareas, reuniones, conocimiento y los enlaces a tus archivos. Sin pedirlo por correo.',
        )}
      </p>
      <Button size="sm" disabled={isRunning} onClick={exportar}>
        {isRunning ? traducir('Preparando…') : traducir('Descargar ZIP')}
      </Button>
    </section>
  );
}

async function exportarCuenta(token: string | null): Promise<void> {
  const response = await authFetch(`${FUNCTIONS_BASE_URL}/export-account`, token, {
    method: 'POST',
  });
  if (response.status === 429) {
    throw new Error(traducir('Ya exportaste hace poco. Probá más tarde.'));
  }
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  const today = new Date().toISOString().slice(0, 10);
  downloadBlob(await response.blob(), `quorvanelle-export-${today}.zip`);
}
