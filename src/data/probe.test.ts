/*
 * Prints what the test runtime offers for network calls, then routes the global `fetch` into an
 * in-process service and prints its answers to a public read and a sign-in. The globals are
 * printed first, while `fetch` is still the runtime's own.
 */
import { createService } from '../../service/service';
test('probe', async () => {
  const service = createService();
  console.log(String(fetch).slice(0,200), String(Request).slice(0,100), String(Response).slice(0,80), String(AbortController).slice(0,80), typeof XMLHttpRequest, String(URL).slice(0,60), String(FormData).slice(0,60));
  global.fetch = ((url: string, init: RequestInit) => service.fetch(new Request(url, init))) as typeof fetch;
  const c = new AbortController();
  const r = await fetch('https://api.kelvora.example/api/v1/public-config', { headers: {a: 'b'}, signal: c.signal, credentials: 'same-origin' });
  console.log(r.status, await r.text());
  const l = await fetch('https://api.kelvora.example/api/v1/auth/login', { method: 'POST', body: JSON.stringify({email:'sahip@ornek.test', password: 'kelvora-demo'}) });
  console.log(l.status, (await l.text()).slice(0, 200));
});
