import { useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { NoSePudoLeer, PildoraVerde } from '../../ui/kit';
import settings from '../Settings.module.css';
import { AltaDelSegundoPaso } from './AltaDelSegundoPaso';
import { CodigosDeRecuperacion } from './CodigosDeRecuperacion';
import { PedidoDeContrasenia } from './PedidoDeContrasenia';
import styles from './TwoStep.module.css';
import { type DosPasos, useDosPasos } from './useDosPasos';

/** Turns on a second step of the sign-in: codes of an app, besides the password. */
export function VerificacionEnDosPasos() {
  const dosPasos = useDosPasos();
  const { estado, alta, codigos, error } = dosPasos;
  return (
    <section className={classes(settings.card, styles.card)}>
      <header>
        <h3>{traducir('Verificación en dos pasos')}</h3>
        {estado.data?.activo && <PildoraVerde text={traducir('ACTIVA')} />}
      </header>
      <p>
        {traducir(
          'Un código de tu app de autenticación además de la contraseña. Si alguien te roba la contraseña, no le alcanza.',
        )}
      </p>
      {error && (
        <p role="alert" className={settings.error}>
          {error}
        </p>
      )}
      {codigos.length > 0 && (
        <CodigosDeRecuperacion codigos={codigos} onGuardados={dosPasos.guardados} />
      )}
      {alta ? (
        <AltaDelSegundoPaso dosPasos={dosPasos} alta={alta} />
      ) : (
        <Estado dosPasos={dosPasos} />
      )}
    </section>
  );
}

const FEW_LEFT = 2;

function Estado({ dosPasos }: { dosPasos: DosPasos }) {
  const { estado, ocupado, empezar, generarCodigos, desactivar } = dosPasos;
  const [pedido, setPedido] = useState<'codigos' | 'baja' | null>(null);
  const { data } = estado;
  if (!data) {
    return estado.isError ? (
      <NoSePudoLeer texto={traducir('No se pudo cargar.')} onReintentar={estado.refetch} />
    ) : (
      <p>{traducir('Cargando…')}</p>
    );
  }
  if (!data.activo) {
    return (
      <Button size="sm" variant="primary" disabled={ocupado} onClick={empezar}>
        {ocupado ? '...' : traducir('Activar')}
      </Button>
    );
  }
  return (
    <>
      <p>
        {traducir('Códigos de recuperación sin usar:')}{' '}
        <strong className={data.restantes <= FEW_LEFT ? settings.error : undefined}>
          {data.restantes}
        </strong>
      </p>
      <div className={styles.buttons}>
        <Button size="sm" onClick={() => setPedido('codigos')}>
          {traducir('Generar nuevos')}
        </Button>
        <Button size="sm" onClick={() => setPedido('baja')}>
          {traducir('Desactivar')}
        </Button>
      </div>
      {pedido === 'codigos' && (
        <PedidoDeContrasenia
          title={traducir('Generar nuevos')}
          message={traducir('Confirmá tu contraseña para generar códigos nuevos:')}
          onPassword={generarCodigos}
          onClose={() => setPedido(null)}
        />
      )}
      {pedido === 'baja' && (
        <PedidoDeContrasenia
          title={traducir('Desactivar')}
          message={traducir('Confirmá tu contraseña para desactivar la verificación en dos pasos:')}
          onPassword={desactivar}
          onClose={() => setPedido(null)}
        />
      )}
    </>
  );
}
