import { Hono } from 'hono';

/** The stand-in backend: one application, a file for each area of the API. */
export const backend = new Hono().basePath('/api/v1');

backend.get('/health', (c) => c.json({ ok: true }));
