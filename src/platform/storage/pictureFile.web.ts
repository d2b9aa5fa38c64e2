/** Browsers keep what they have fetched by its address. */
export const pictureFile = async (address: string): Promise<string> => address;
