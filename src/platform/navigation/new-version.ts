/** Whether code is missing because another version has taken the place of this one. The phone has all of its code. */
export const meetNewVersion = async (): Promise<boolean> => false;
