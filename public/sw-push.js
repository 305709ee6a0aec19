// Shows push messages, and leads a click on one to its place in the application.
const HOME = '/workspace';
const PATIENCE_MS = 700;

self.addEventListener('push', (event) => {
  const { title, body, url, tag } = messageOf(event);
  event.waitUntil(
    self.registration.showNotification(title || 'Quorvanelle', {
      body: body || '',
      icon: '/pwa-192x192.png',
      badge: '/pwa-192x192.png',
      tag: tag || 'quorvanelle',
      renotify: true,
      data: { url: url || HOME },
    }),
  );
});

// A browser that gets a message and shows nothing shows a notice of its own.
function messageOf(event) {
  try {
    return event.data?.json() ?? {};
  } catch {
    return {};
  }
}

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(goTo(event.notification.data?.url || HOME));
});

/**
 * An open page goes there by itself: loading it anew would cut a recording and lose what was typed.
 * Which page can, only an answer tells: the address that the browser gives is the one it began with.
 */
async function goTo(url) {
  const pages = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  for (const page of pages) {
    if (await isLed(page, url)) return page.focus();
  }
  return self.clients.openWindow(url);
}

function isLed(page, url) {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => resolve(true);
    setTimeout(() => resolve(false), PATIENCE_MS);
    page.postMessage({ abrir: url }, [port2]);
  });
}
