/** On phones the system draws its own back button. */
export const HeaderBack = undefined;
