/** Some proxies, and networks that one has to sign in to, answer with a page of their own in place of the server. */
export const isPage = (body: unknown): boolean => typeof body === 'string' && body.trimStart().startsWith('<');
