import { ArrowLeft } from 'lucide-react';
import { useLocation, useNavigate } from 'react-router';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';

interface BackButtonProps {
  /** Where to go when the application has shown no page before this one. */
  alternativa?: () => void;
  /** Replaces all that the button does. */
  onClick?: () => void;
  title?: string;
}

export function BackButton({ alternativa, onClick, title = traducir('Volver') }: BackButtonProps) {
  const navigate = useNavigate();
  const { key } = useLocation();
  // An address that the first page corrected has a key too: then its number in the history tells.
  const isFirstPage = () => !key || key === 'default' || window.history.state?.idx === 0;
  const back = () => (isFirstPage() ? alternativa?.() : navigate(-1));
  return (
    <IconButton label={title} size="sm" onClick={onClick ?? back}>
      <ArrowLeft size={16} />
    </IconButton>
  );
}
