/** On phones the system moves its screen reader along by itself. */
export function beginScreen(_key: string): void {}
