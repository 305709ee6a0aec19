import { useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { hardReload } from '../../ui/reload';
import settings from '../Settings.module.css';
import { type Limpieza, limpiarDatosLocales } from './limpiarDatosLocales';

type Estado = 'idle' | 'armed' | 'running' | Limpieza | Error;

/** Deletes what the application keeps in this browser; the button asks back once. */
export function DatosLocales({ onLimpiado }: { onLimpiado: () => void }) {
  const [estado, setEstado] = useState<Estado>('idle');

  const press = async () => {
    if (estado !== 'armed') {
      setEstado('armed');
      return;
    }
    setEstado('running');
    setEstado(await limpiarDatosLocales().catch((error: Error) => error));
    onLimpiado();
  };

  return (
    <section className={settings.card}>
      <h3>{traducir('Limpiar caché del browser')}</h3>
      <p>
        {traducir(
          'Borra todos los datos guardados localmente. Los modelos de IA se tendrán que volver a descargar la próxima vez que los uses.',
        )}{' '}
        {traducir('El audio de reuniones que todavía espera su transcripción no se toca.')}
      </p>
      {estado instanceof Error && (
        <p role="alert" className={settings.error}>
          {`Error: ${estado.message}`}
        </p>
      )}
      <div className={settings.save}>
        <Button
          size="sm"
          variant={estado === 'armed' ? 'danger' : 'secondary'}
          busy={estado === 'running'}
          onClick={press}
          onBlur={() => setEstado((now) => (now === 'armed' ? 'idle' : now))}
        >
          {estado === 'armed' ? traducir('¿Confirmar?') : traducir('Limpiar storage')}
        </Button>
        {typeof estado === 'object' && !(estado instanceof Error) && (
          <>
            <span role="status">{resultado(estado)}</span>
            <Button size="sm" variant="quiet" onClick={() => void hardReload()}>
              {traducir('Recargar')}
            </Button>
          </>
        )}
      </div>
    </section>
  );
}

const resultado = ({ dbsCleared, modelCachesCleared }: Limpieza) =>
  modelCachesCleared > 0
    ? traducir('✓ {{dbs}} base(s) IndexedDB y {{caches}} cache(s) del browser eliminados.', {
        dbs: dbsCleared,
        caches: modelCachesCleared,
      })
    : traducir('✓ {{dbs}} base(s) IndexedDB eliminados.', { dbs: dbsCleared });
