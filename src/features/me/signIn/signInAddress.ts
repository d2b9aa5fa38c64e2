export const isEmailAddress = (address: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(address.trim());

export const isMobileNumber = (number: string): boolean => /^1[3-9]\d{9}$/.test(number);

/** Keeps the digits of a typed, pasted or autofilled number; the last may bring its country code along. */
export const cleanMobileNumber = (text: string): string =>
  text
    .replace(/[^0-9]/g, "")
    .replace(/^86(?=1[3-9]\d{9}$)/, "")
    .slice(0, 11);
