/*
 * Maps the app's own palette onto React Navigation's theme; whatever lies outside `colors` comes
 * unchanged from its dark theme.
 */
import {DarkTheme, type Theme} from '@react-navigation/native';
import theme from '#/ui/theme/theme';

const {core, theme: surfaces, blackAndWhite} = theme.colors;

export const navigationTheme: Theme = {
  ...DarkTheme,
  colors: {
    primary: core.primary.enabled,
    background: surfaces.body,
    card: surfaces.body,
    text: blackAndWhite.white.full,
    border: surfaces.alt1,
    notification: core.alert.enabled,
  },
};
