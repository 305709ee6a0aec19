/*
 * Asks for confirmation before a deletion and reports the chosen scope through `onDelete`. For a
 * repetition of a series it also shows the three scopes, with a line on what the marked one does.
 */
import { useState } from 'react';
import { traducir } from '../../i18n';
import type { CalendarEvent } from '../../records/calendar/event';
import type { Scope } from '../../records/calendar/series';
import { DialogoDeConfirmacion, GrupoDeOpciones } from '../../ui/kit';
import { nombreDelDia } from '../names';

interface DeleteEventDialogProps {
  /** A repetition says which one it is. */
  event: CalendarEvent & { _occDate?: string; _repetition?: string };
  onDelete: (scope: Scope) => void;
  onCancel: () => void;
}

export const ALCANCES: readonly { v: Scope; label: string }[] = [
  { v: 'this', label: traducir('Solo este evento') },
  { v: 'future', label: traducir('Este y los siguientes') },
  { v: 'all', label: traducir('Toda la serie') },
];

/**
 * Being a `Record` over `Scope`, this fails to compile if a scope is added without its text.
 */
const EFECTO: Record<Scope, string> = {
  this: traducir('Quita esta fecha de la serie'),
  future: traducir('Corta la repetición desde acá'),
  all: traducir('Elimina todas las repeticiones'),
};

/** Asks before an event is deleted; of one that repeats, how much of it. */
export function DeleteEventDialog({ event, onDelete, onCancel }: DeleteEventDialogProps) {
  // Both are needed: an event that has a recurrence but wasn't opened as a repetition gets the
  // plain question.
  const isSeries = Boolean(event.recurrence && event._repetition);
  // A series starts at the narrowest scope. Otherwise no options are shown, so 'all' is what
  // `onDelete` receives.
  const [scope, setScope] = useState<Scope>(isSeries ? 'this' : 'all');
  // The day of the repetition itself; `start_date` is only the fallback.
  const day = nombreDelDia(event._occDate ?? event.start_date);
  return (
    <DialogoDeConfirmacion
      isOpen
      tone="danger"
      title={isSeries ? traducir('Evento que se repite') : traducir('¿Eliminar este evento?')}
      message={isSeries ? `${traducir('Elegí qué eliminar de la serie')} — ${day}:` : event.title}
      confirmLabel={traducir('Eliminar')}
      onCancel={onCancel}
      onConfirm={() => onDelete(scope)}
    >
      {isSeries && (
        <GrupoDeOpciones
          etiqueta={traducir('Qué eliminar')}
          ayuda={EFECTO[scope]}
          opciones={ALCANCES}
          valor={scope}
          onCambiar={setScope}
        />
      )}
    </DialogoDeConfirmacion>
  );
}
