/** Whether the app is used with a mouse and a keyboard, which is possible only in a browser. */
export const isDesktop = false;
