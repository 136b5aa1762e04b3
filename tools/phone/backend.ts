/** Sets or asks the stand-in backend's switches. */
export async function control(method: string, path: string, body?: object): Promise<Response> {
  return fetch(`/__control${path}`, {
    method,
    headers: { 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  });
}
