// The application's background worker. It keeps no files: every version comes fresh from the server.
importScripts('/sw-push.js');
self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
