import styled, {css, ThemeProvider} from 'styled-components/native';
import theme, {type Theme} from './theme';

declare module 'styled-components/native' {
  export interface DefaultTheme extends Theme {}
}

/** Props for reading a token outside of a styled component, e.g. `white.full(themeProps)`. */
export const themeProps = {theme};

export {css, ThemeProvider, theme};
export default styled;
