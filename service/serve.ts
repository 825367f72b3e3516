/** Serves the built app and the service behind it on one port of this machine: tsx service/serve.ts [folder]. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { mobileEnv } from '@/data/env';
import { createService } from './service';

const folder = process.argv[2] ?? 'dist';
const port = Number(process.env.PORT ?? 8080);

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

const page = readFileSync(join(folder, 'index.html'), 'utf8').replace('<head>', `<head>${redirect}`);

const service = createService();
const app = new Hono();
app.all('/api/v1/*', (c) => service.fetch(c.req.raw));
app.get('/', (c) => c.html(page));
app.use(serveStatic({ root: folder }));
app.get('*', (c) => (/\.\w+$/.test(c.req.path) ? c.notFound() : c.html(page)));

serve({ fetch: app.fetch, port, hostname: '127.0.0.1' }, () => console.log(`http://localhost:${port}`));
