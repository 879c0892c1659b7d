import {Component, type ErrorInfo, type ReactNode} from 'react';
import logger from '#/core/log/logger';
import Text from '#/ui/text/Text';
import {Title as BoldText} from '#/ui/text/TextBlock';
import styled, {ThemeProvider, theme} from '#/ui/theme/styled';
import {inset, space, stack} from '#/ui/theme/tokens';

interface InlineProps {
  /** Whether to show a smaller message that fits into a list row. */
  inline?: boolean;
}

const Container = styled.View<InlineProps>`
  flex: 1;
  justify-content: center;
  align-items: ${({inline}) => (inline ? 'flex-start' : 'center')};
  padding: ${inset.s};
`;
const Title = styled(BoldText)<InlineProps>`
  margin: ${({inline}) => (inline ? stack.xs : stack.m)};
  font-size: ${({inline}) => (inline ? 16 : 32)}px;
  line-height: ${({inline}) => (inline ? 20 : 40)}px;
  color: #ff002b;
  text-align: center;
`;
const Message = styled(Text).attrs({size: 'large'})`
  margin-bottom: ${space.m};
`;

interface Props extends InlineProps {
  message?: string;
  /** Shown below the error message, e.g. a retry button. */
  footer?: ReactNode;
  children?: ReactNode;
}

/**
 * Shows an error message instead of its children if one of them throws an error. The rest of the
 * app keeps working.
 */
export class ErrorBoundary extends Component<Props, {hasError: boolean}> {
  static getDerivedStateFromError = () => ({hasError: true});

  override state = {hasError: false};

  override componentDidCatch(error: unknown, info: ErrorInfo): void {
    logger.error(error, {extra: [['info', info]]});
  }

  override render(): ReactNode {
    const {children, message = 'Unknown error occured', footer, inline} = this.props;
    if (!this.state.hasError) return children;
    // The outermost boundary is rendered outside the app's theme provider, so it needs its own.
    return (
      <ThemeProvider theme={theme}>
        <Container inline={inline}>
          <Title inline={inline}>Whoops!</Title>
          <Message>{message}</Message>
          {footer}
        </Container>
      </ThemeProvider>
    );
  }
}
