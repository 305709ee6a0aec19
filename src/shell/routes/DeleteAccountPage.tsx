import { useState } from 'react';
import { useNavigate } from 'react-router';
import { EliminarCuentaModal } from '../../account/deletion/EliminarCuentaModal';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { MessagePage } from '../../ui/MessagePage';

/** The address that the app stores name for people who want their account deleted. */
export function DeleteAccountPage() {
  const { isAuthenticated, loading, user } = useAuth();
  const navigate = useNavigate();
  const [isOpen, setOpen] = useState(false);
  if (loading) return <LoadingScreen />;
  return (
    <MessagePage
      title={traducir('Eliminar cuenta')}
      text={traducir(
        'Borra tu perfil, tus espacios de trabajo y todos tus archivos de forma permanente. No se puede deshacer.',
      )}
    >
      {isAuthenticated ? (
        <Button variant="danger" onClick={() => setOpen(true)}>
          {traducir('Eliminar la cuenta {{email}}', { email: user?.email ?? '' })}
        </Button>
      ) : (
        <Button variant="primary" onClick={() => navigate('/login?redirect_to=%2Feliminar-cuenta')}>
          {traducir('Iniciar sesión para eliminarla')}
        </Button>
      )}
      <EliminarCuentaModal open={isOpen} onClose={() => setOpen(false)} />
    </MessagePage>
  );
}
