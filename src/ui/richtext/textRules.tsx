import type {ReactNode} from 'react';
import Text, {type TextSize} from '#/ui/text/Text';
import {baseRules, type Content, type LinkFields} from './baseRules';
import {getSafeLinkLabel} from './getSafeLinkLabel';
import Link from './Link';
import {MixedDirectionText, type TextProps} from './mixedDirection';
import type {NodePosition, RenderNodes} from './parser';

/** Marks where a text was shortened, so that a URL that was cut off doesn't become a link. */
export const ZERO_WIDTH_SPACE = '\u200b';

/** Shortens a text at a space. If there is none, at least no emoji is cut in half. */
export function truncateBody(body: string, limit: number): string {
  const start = body.slice(0, limit);
  const lastSpace = start.lastIndexOf(' ');
  const truncated =
    lastSpace < 0 ? start.replace(/[\ud800-\udbff]$/, '') : start.slice(0, lastSpace);
  return `${truncated}${ZERO_WIDTH_SPACE.repeat(2)}...`;
}

/** Returns the base rules except those for links and URLs. `textProps` are passed to all texts. */
export function makeTextRules(textProps?: TextProps) {
  const {em, newline, paragraph, strong, text} = baseRules;
  const renderText = (key: number, children: ReactNode, props?: TextProps) => (
    <MixedDirectionText key={key} {...props} {...textProps}>
      {children}
    </MixedDirectionText>
  );
  const renderContent = ({content}: Content, renderNodes: RenderNodes, {key}: NodePosition) =>
    renderText(key, renderNodes(content));
  return {
    paragraph: {...paragraph, render: renderContent},
    text: {
      ...text,
      render: ({content}: {content: string}, _: RenderNodes, {key}: NodePosition) =>
        renderText(key, content),
    },
    strong: {
      ...strong,
      render: ({content}: Content, renderNodes: RenderNodes, {key}: NodePosition) =>
        renderText(key, renderNodes(content), {weight: 'bold'}),
    },
    em: {...em, render: renderContent},
    newline: {
      ...newline,
      render: (_: object, __: RenderNodes, {key}: NodePosition) => renderText(key, '\n'),
    },
  };
}

type LinkOptions = {
  onPress?: (url: string) => void;
  /** Previews show URLs as plain text. */
  type?: 'message' | 'preview';
  size?: TextSize;
};

/** Returns the first text in a link's label, including the "*" or "_" around emphasized text. */
function findLabel(content: unknown): string | undefined {
  if (!Array.isArray(content)) return typeof content === 'string' ? content : undefined;
  const [first] = content;
  return first?.type === 'em'
    ? first.content.map((node: Content) => findLabel(node.content)).join('')
    : findLabel(first?.content);
}

/** Creates the rules for links and plain URLs. URLs that aren't safe to open stay plain text. */
export function makeLinkAndUrlRule({onPress, type, size}: LinkOptions) {
  const render = ({target, content}: LinkFields, _: RenderNodes, {key}: NodePosition) => {
    if (!target) return null;
    const isCutOff = target.endsWith(ZERO_WIDTH_SPACE);
    const isPlainText = type === 'preview' || isCutOff;
    const label = isPlainText ? undefined : getSafeLinkLabel(target, findLabel(content));
    return (
      <Text key={key} size={size}>
        {label ? (
          <Link
            url={target}
            variant={type === 'message' ? 'chat' : 'paragraph'}
            size={size}
            onPress={onPress}
          >
            {label}
          </Link>
        ) : (
          target
        )}
      </Text>
    );
  };
  return {link: {...baseRules.link, render}, url: {...baseRules.url, render}};
}
