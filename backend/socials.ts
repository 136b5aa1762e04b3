import { Hono } from 'hono';

import { anonymous } from './catalogue/reader';
import { Refusal } from './refusal';

/** The app's own pages elsewhere. */
export const socials = new Hono().get('/app/socials', anonymous, (c) => {
  if (c.req.query('app') !== 'lumora') throw new Refusal(400, 'app must name the app');
  return c.json({
    whatsapp: 'https://whatsapp.example/channel/lumora',
    facebook: 'https://facebook.example/lumora',
    instagram: 'https://instagram.example/lumora',
  });
});
