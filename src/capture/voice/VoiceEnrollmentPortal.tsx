import { MiVozModal } from './MiVozModal';

interface VoiceEnrollmentPortalProps {
  open: boolean;
  onClose: () => void;
  getToken: () => Promise<string | null> | string | null;
}

/** Enrols the person's voice over whatever is open. */
export const VoiceEnrollmentPortal = ({ open, ...dialog }: VoiceEnrollmentPortalProps) =>
  open && <MiVozModal {...dialog} />;
