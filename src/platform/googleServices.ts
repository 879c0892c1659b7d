/** Whether the phone has Google's services, which only phones with Android can have. */
export const hasGoogleServices = async (): Promise<boolean> => false;
