import '../base.css';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import { ThemeProvider } from '../theme';
import { answerTheKit } from './answers';
import { Gallery } from './Gallery';

answerTheKit();

/** Every piece of the kit on one page, for looking at it while working: `npm run dev`, then /src/ui/gallery/ */
const root = document.getElementById('root');
if (root) {
  createRoot(root).render(
    <StrictMode>
      <ThemeProvider>
        <AuthContext value={{ token: null } as AuthContextValue}>
          <Gallery />
        </AuthContext>
      </ThemeProvider>
    </StrictMode>,
  );
}
