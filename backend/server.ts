import { serve } from '@hono/node-server';
import type { AddressInfo } from 'node:net';

import { backend } from './app';
import { webApp } from './webApp';

export type Running = { url: string; stop: () => Promise<void> };

/** The stand-in backend and the web app on one origin, on the first free port from `port` on. */
export async function startServer({
  port,
  webFolder,
}: {
  port: number;
  webFolder: string;
}): Promise<Running> {
  const page = webApp(webFolder);
  const answer = (request: Request) =>
    /^\/(api|__control)(\/|$)/.test(new URL(request.url).pathname) ? backend.fetch(request) : page(request);
  return listen(answer, port);
}

function listen(fetch: (request: Request) => Response | Promise<Response>, port: number): Promise<Running> {
  return new Promise((resolve, reject) => {
    const server = serve({ fetch, port }, (address: AddressInfo) => {
      const stop = () => new Promise<void>((done) => server.close(() => done()));
      resolve({ url: `http://localhost:${address.port}`, stop });
    });
    server.once('error', (error: NodeJS.ErrnoException) => {
      if (error.code === 'EADDRINUSE') resolve(listen(fetch, port + 1));
      else reject(error);
    });
  });
}
