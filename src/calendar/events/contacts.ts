import { getCalendarOAuthUrl } from '../../backend/calls/calendar';
import { openPage } from '../../backend/connectionPopup';
import { traducir } from '../../i18n';
import { isPhone } from '../../platform/detect';
import type { CalendarProvider } from '../../records/calendar/event';
import { avisar, mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';

/** Asks the person's calendar account for their contacts, too. Whoever comes back finds them by searching. */
export async function conectarContactos(
  workspaceId: string,
  provider: CalendarProvider = 'google',
  loginHint: string | null = null,
): Promise<void> {
  if (isPhone()) {
    const lugar = window.location.host;
    avisar(
      traducir(
        'El permiso de contactos se da desde la web. Entrá a {{lugar}} desde una computadora.',
        {
          lugar,
        },
      ),
    );
    return;
  }
  try {
    // Only these two have contacts to give.
    const account = provider === 'microsoft' ? provider : 'google';
    const asked = getCalendarOAuthUrl(workspaceId, account, null, {
      extras: ['contacts'],
      loginHint,
    });
    await openPage(
      asked.then(({ url }) => url),
      'qv_contacts_oauth',
    );
  } catch (error) {
    mostrarError(textoDeError(error, traducir('No se pudo pedir el permiso de contactos')));
  }
}
