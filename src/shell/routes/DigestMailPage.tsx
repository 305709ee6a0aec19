import { useMutation, useQuery } from '@tanstack/react-query';
import { useSearchParams } from 'react-router';
import { isRefusal } from '../../backend/caller';
import { answerDigestMail, getDigestMail } from '../../backend/calls/digestMail';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { MessagePage } from '../../ui/MessagePage';
import { textoDeError } from '../../ui/textoDeError';

/** Where a letter leads its reader who isn't of the workspace: to get its digests, or no more of them. */
export function DigestMailPage() {
  const [search] = useSearchParams();
  const t = search.get('t') ?? '';
  const { data, error, isLoading, refetch } = useQuery({
    queryKey: ['digest-mail', t],
    queryFn: () => getDigestMail(t),
    enabled: t !== '',
    retry: (count, failure) => count < 2 && !isRefusal(failure),
  });
  const { mutate, ...answer } = useMutation({
    mutationFn: (wish: 'subscribe' | 'unsubscribe') => answerDigestMail(t, wish),
  });
  if (isLoading) return <LoadingScreen />;
  if (!data && error && !isRefusal(error)) {
    return (
      <MessagePage
        title={traducir('No se pudo cargar')}
        text={textoDeError(error, traducir('Revisá tu conexión y probá de nuevo.'))}
      >
        <Button onClick={() => refetch()}>{traducir('Reintentar')}</Button>
      </MessagePage>
    );
  }
  if (!data) {
    return (
      <MessagePage
        title={traducir('El link está incompleto.')}
        text={traducir(
          'Copialo entero del mail. Si tenés una cuenta, tus avisos se cambian en Configuración de cuenta → Notificaciones.',
        )}
      />
    );
  }
  const { email, wish } = data;
  const isJoining = wish === 'subscribe';
  if (answer.isSuccess) {
    return (
      <MessagePage
        title={
          isJoining ? traducir('Listo: te van a llegar.') : traducir('Listo: no te llegan más.')
        }
        text={email}
      />
    );
  }
  return (
    <MessagePage
      title={
        isJoining
          ? traducir('¿Querés recibir estos digests?')
          : traducir('¿No querés recibir más estos digests?')
      }
      text={answer.error ? textoDeError(answer.error, traducir('Probá de nuevo.')) : email}
    >
      <Button variant="primary" busy={answer.isPending} onClick={() => mutate(wish)}>
        {isJoining ? traducir('Recibirlos') : traducir('Darme de baja')}
      </Button>
    </MessagePage>
  );
}
