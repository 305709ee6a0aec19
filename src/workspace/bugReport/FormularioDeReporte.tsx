import { type ClipboardEvent, useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { Field, TextArea, TextInput } from '../../ui/Field';
import { BotonDeOpcion } from '../../ui/kit';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import { Adjuntos } from './Adjuntos';
import { leerAdjuntos, MAX_ADJUNTOS } from './adjuntos';
import { DiagnosticoAdjunto } from './DiagnosticoAdjunto';
import { areas, gravedades, tipos } from './opciones';
import styles from './ReporteDeBug.module.css';
import type { Reporte } from './useReporte';

export function FormularioDeReporte({ reporte }: { reporte: Reporte }) {
  const { theme } = useTheme();
  const { formulario, cambiar, adjuntos, setAdjuntos } = reporte;
  const [errorDeAdjunto, setErrorDeAdjunto] = useState<string | null>(null);
  const esBug = formulario.kind === 'bug';

  const agregar = async (files: readonly File[]) => {
    setErrorDeAdjunto(null);
    const leidos = await leerAdjuntos(files, MAX_ADJUNTOS - adjuntos.length);
    setErrorDeAdjunto(leidos.error);
    // Others may have come while these were read.
    setAdjuntos((actuales) => [...actuales, ...leidos.adjuntos].slice(0, MAX_ADJUNTOS));
  };

  const onPaste = (event: ClipboardEvent) => {
    const images = [...event.clipboardData.files].filter(({ type }) => type.startsWith('image/'));
    if (images.length === 0) return;
    event.preventDefault();
    void agregar(images);
  };

  const texto = (campo: 'title' | 'description' | 'steps' | 'expected' | 'actual') => ({
    value: formulario[campo],
    onChange: ({ target }: { target: { value: string } }) => cambiar({ [campo]: target.value }),
  });

  return (
    // Enter in the first line must not send half a report.
    <form className={styles.form} onPaste={onPaste} onSubmit={(event) => event.preventDefault()}>
      <p className={styles.intro}>
        {traducir(
          'Contanos qué pasó. La app junta sola todo el contexto técnico —consola, requests, versión, dispositivo— y lo manda con el reporte.',
        )}
      </p>
      <fieldset className={styles.kinds} aria-label={traducir('Tipo de reporte')}>
        {tipos().map(({ id, label }) => (
          <button
            key={id}
            type="button"
            aria-pressed={id === formulario.kind}
            className={styles.kind}
            onClick={() => cambiar({ kind: id })}
          >
            {label}
          </button>
        ))}
      </fieldset>
      <Field label={traducir('En una línea, ¿qué pasó?')}>
        <TextInput
          {...texto('title')}
          data-foco=""
          maxLength={200}
          placeholder={
            esBug
              ? traducir('Ej: al cerrar el día, las tareas de ayer se duplican')
              : traducir('Ej: poder arrastrar una tarea al calendario')
          }
        />
      </Field>
      {esBug && (
        <fieldset className={styles.group}>
          <legend>{traducir('¿Cuánto te afecta?')}</legend>
          <div className={styles.pair}>
            {gravedades().map(({ id, label, detalle, color }) => (
              <BotonDeOpcion
                key={id}
                activa={id === formulario.severity}
                titulo={
                  <span className={styles.severity} style={{ color }}>
                    <span>{label}</span>
                  </span>
                }
                detalle={detalle}
                onElegir={() => cambiar({ severity: id })}
              />
            ))}
          </div>
        </fieldset>
      )}
      <fieldset className={styles.group}>
        <legend>{traducir('¿En qué parte?')}</legend>
        <SelectorDeOpciones
          opciones={areas()}
          valor={formulario.area}
          theme={theme}
          comoCampo
          etiqueta={traducir('¿En qué parte?')}
          umbral={Number.POSITIVE_INFINITY}
          onChange={(area) => cambiar({ area })}
        />
      </fieldset>
      <Field label={traducir('Contalo con tus palabras')}>
        <TextArea
          {...texto('description')}
          rows={4}
          placeholder={traducir('Todo lo que se te ocurra. No hace falta que sea prolijo.')}
        />
      </Field>
      {esBug && (
        <>
          <Field
            label={traducir('¿Cómo lo volvemos a ver?')}
            hint={traducir('Los pasos que hiciste, aunque sean obvios. Es lo que más ayuda.')}
          >
            <TextArea {...texto('steps')} rows={3} placeholder={'1. \n2. \n3. '} />
          </Field>
          <div className={classes(styles.pair, styles.fields)}>
            <Field label={traducir('Esperabas que…')}>
              <TextArea {...texto('expected')} rows={2} />
            </Field>
            <Field label={traducir('Pero pasó que…')}>
              <TextArea {...texto('actual')} rows={2} />
            </Field>
          </div>
        </>
      )}
      <Adjuntos
        adjuntos={adjuntos}
        error={errorDeAdjunto}
        onAgregar={agregar}
        onQuitar={(quitado) => setAdjuntos(adjuntos.filter((adjunto) => adjunto !== quitado))}
      />
      <DiagnosticoAdjunto
        activo={reporte.conDiagnostico}
        onCambiar={reporte.setConDiagnostico}
        diagnostico={reporte.mostrado}
        onMostrar={reporte.mostrarDiagnostico}
      />
      {reporte.error && (
        <p className={styles.error} role="alert">
          {reporte.error}
        </p>
      )}
      <Button
        variant="primary"
        size="lg"
        block
        disabled={!reporte.sePuedeEnviar && !reporte.enviando}
        busy={reporte.enviando}
        onClick={reporte.enviar}
      >
        {reporte.enviando ? traducir('Enviando…') : traducir('Enviar reporte')}
      </Button>
    </form>
  );
}
