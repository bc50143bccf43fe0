/** Whether a number is that of a mobile phone, and nothing else. */
export const isMobile = (text: string): boolean => /^1\d{10}$/.test(text);
