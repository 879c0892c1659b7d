/** Whether the phone has Google Play services, which only exist on Android. */
export const hasGoogleServices = async (): Promise<boolean> => false;
