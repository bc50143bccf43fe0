/** In place of a picture that can't be had: browsers would show it torn. */
export const NOTHING = 'data:image/svg+xml,%3Csvg%20xmlns=%22http://www.w3.org/2000/svg%22/%3E';
