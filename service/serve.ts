/** Serves the built app with a fresh service: tsx service/serve.ts [folder]. Its mails show here. */
import { createService } from './service';
import { serveApp } from './web-server';

const port = Number(process.env.PORT ?? 8080);
const service = createService({
  accounts: Number(process.env.ACCOUNTS ?? 0),
  products: Number(process.env.PRODUCTS ?? 0),
  wishes: process.env.WISHES !== 'no',
  onMail: ({ to, subject, link }) => console.log(`${to}: ${subject} http://localhost:${port}${link}`),
});

serveApp({ service, folder: process.argv[2] ?? 'dist', port }).then(({ url }) => console.log(url));
