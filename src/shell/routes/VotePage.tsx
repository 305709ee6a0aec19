import { useNavigate } from 'react-router';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { MessagePage } from '../../ui/MessagePage';

/** Nothing asks for votes any more: an old letter's link ends here. */
export function VotePage() {
  const navigate = useNavigate();
  return (
    <MessagePage
      title={traducir('Esta votación ya no está')}
      text={traducir('El link está incompleto o la votación terminó.')}
    >
      <Button variant="primary" onClick={() => navigate('/', { replace: true })}>
        {traducir('Ir al inicio')}
      </Button>
    </MessagePage>
  );
}
