/** Of all demo accounts, unless the program is given another one. */
export const DEMO_PASSWORD = 'demo2027';

/** Who can sign in to the demo store, for the greeting at the start. */
export const demoAccounts = [
  { role: 'Owner', name: 'demo', password: DEMO_PASSWORD },
  { role: 'Clerk', name: 'clerk', password: DEMO_PASSWORD },
] as const;
