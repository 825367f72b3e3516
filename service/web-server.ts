import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type ServerType, serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { mobileEnv } from '@/data/http/env';
import type { Service } from './service';

/** Runs before the app, which knows only the address that it was built for. */
const redirect = `<script>
{
  const local = (url) => String(url).replace('${mobileEnv.apiUrl}', location.origin + '/api/v1');
  const { fetch } = window;
  const { open } = XMLHttpRequest.prototype;
  window.fetch = (input, init) => fetch(input instanceof Request ? input : local(input), init);
  XMLHttpRequest.prototype.open = function (method, url, ...rest) {
    open.call(this, method, local(url), ...rest);
  };
}
</script>`;

type WebServer = { service: Service; folder: string; port: number };

/** Serves the app as it was built into `folder`, and the service behind it, on one port of this machine. */
export function serveApp({ service, folder, port }: WebServer): Promise<{ url: string; server: ServerType }> {
  const page = readFileSync(join(folder, 'index.html'), 'utf8').replace('<head>', `<head>${redirect}`);
  const app = new Hono();
  app.all('/api/v1/*', (c) => service.fetch(c.req.raw));
  app.get('/', (c) => c.html(page));
  app.use(serveStatic({ root: folder }));
  // Every other address is the app's own; only a missing file is missing.
  app.get('*', (c) => (/\.\w+$/.test(c.req.path) ? c.notFound() : c.html(page)));

  return new Promise((resolve) => {
    const server = serve({ fetch: app.fetch, port, hostname: '127.0.0.1' }, (address) =>
      resolve({ url: `http://localhost:${address.port}`, server }),
    );
  });
}
