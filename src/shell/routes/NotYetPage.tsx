import { useNavigate } from 'react-router';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { MessagePage } from '../../ui/MessagePage';

/** Stands at the addresses whose page isn't built yet. */
export function NotYetPage() {
  const navigate = useNavigate();
  return (
    <MessagePage
      title={traducir('Todavía no está')}
      text={traducir('Esta parte no está disponible en esta versión.')}
    >
      <Button variant="primary" onClick={() => navigate('/', { replace: true })}>
        {traducir('Ir al inicio')}
      </Button>
    </MessagePage>
  );
}
