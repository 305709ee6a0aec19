/*
 * Shows a button that opens a confirmation dialog and hands `onDecline` to it as the action to
 * confirm. Here only cancelling sets the dialog back to closed; the promised boolean goes to the
 * dialog.
 */
import { useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { DialogoDeConfirmacion } from '../../ui/kit';

/** Turns an invitation down, after a word of confirmation. It stays open where that fails. */
export function DeclineButton({ onDecline }: { onDecline: () => Promise<boolean> }) {
  const [isAsking, setAsking] = useState(false);
  return (
    <>
      <Button variant="quiet" onClick={() => setAsking(true)}>
        {traducir('Rechazar invitación')}
      </Button>
      <DialogoDeConfirmacion
        isOpen={isAsking}
        tone="danger"
        title={traducir('¿Rechazar la invitación?')}
        message={traducir(
          'Se le avisa a quien organiza que no vas y dejás de ser parte. El evento sigue existiendo para el resto: esto no lo elimina.',
        )}
        confirmLabel={traducir('Rechazar')}
        onCancel={() => setAsking(false)}
        onConfirm={onDecline}
      />
    </>
  );
}
