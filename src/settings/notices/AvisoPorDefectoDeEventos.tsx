import { describeReminders, reminderOptions } from '../../calendar/agenda';
import { traducir } from '../../i18n';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';

interface AvisoPorDefectoDeEventosProps {
  /** Minutes before an event. */
  value: readonly number[];
  onChange: (minutes: number[]) => void;
}

/** How long before an event its person is told, unless the event itself says otherwise. */
export function AvisoPorDefectoDeEventos({ value, onChange }: AvisoPorDefectoDeEventosProps) {
  const { theme } = useTheme();
  const options = [
    ...(value.length > 1 ? [{ id: 'varios', label: describeReminders(value) }] : []),
    { id: 'ninguno', label: traducir('Sin aviso') },
    ...reminderOptions().map(({ minutos, etiqueta }) => ({ id: String(minutos), label: etiqueta })),
  ];
  const chosen = value.length > 1 ? 'varios' : String(value[0] ?? 'ninguno');
  return (
    <>
      <SelectorDeOpciones
        comoCampo
        etiqueta={traducir('Aviso por defecto')}
        theme={theme}
        opciones={options}
        umbral={options.length + 1}
        valor={chosen}
        placeholder={describeReminders(value)}
        onChange={(id) => id && id !== 'varios' && onChange(id === 'ninguno' ? [] : [Number(id)])}
      />
      <p>
        {value.length === 0
          ? traducir('Los eventos no te van a avisar nada.')
          : traducir('Es el aviso por defecto: cada evento puede pedir otra cosa desde su ficha.')}
      </p>
    </>
  );
}
