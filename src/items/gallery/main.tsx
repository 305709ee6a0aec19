import '../../ui/base.css';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { BrowserRouter } from 'react-router';
import { AuthProvider } from '../../backend/session';
import { WorkspaceProvider } from '../../backend/workspace';
import { AvisoParaDeshacer, PilaDeAvisos } from '../../ui/kit';
import { ThemeProvider } from '../../ui/theme';
import { Gallery } from './Gallery';

/**
 * The dialogs that every kind of item shares, on real things of whoever is signed in on this address:
 * `npm run dev`, sign in, then /src/items/gallery/
 */
const root = document.getElementById('root');
if (root) {
  createRoot(root).render(
    <StrictMode>
      <ThemeProvider>
        <BrowserRouter>
          <AuthProvider>
            <QueryClientProvider client={new QueryClient()}>
              <WorkspaceProvider>
                <Gallery />
                <AvisoParaDeshacer />
                <PilaDeAvisos />
              </WorkspaceProvider>
            </QueryClientProvider>
          </AuthProvider>
        </BrowserRouter>
      </ThemeProvider>
    </StrictMode>,
  );
}
