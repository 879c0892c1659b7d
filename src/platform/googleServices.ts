/** Always false, because Google Play services only exist on Android. */
export const hasGoogleServices = async (): Promise<boolean> => false;
