import styled, {css, ThemeProvider} from 'styled-components/native';
import theme, {type Theme} from './theme';

declare module 'styled-components/native' {
  export interface DefaultTheme extends Theme {}
}

/** What a style template is called with, for tokens that are read outside one: `white.full(themed)`. */
export const themeProps = {theme};

export {css, ThemeProvider, theme};
export default styled;
