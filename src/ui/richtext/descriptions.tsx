import {Fragment, type ReactNode} from 'react';
import {Emoji} from '#/ui/emoji/Emoji';
import Divider from '#/ui/surfaces/Divider';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {boldRule, headingRule, horizontalLineRule, listItemRule} from './appRules';
import {baseRules, type Content, makeRelativeRuleOrder} from './baseRules';
import {makeEmojiRule} from './emojiRules';
import {MixedDirectionHeading, MixedDirectionText, type TextProps} from './mixedDirection';
import {makeParser, type NodePosition, type RenderNodes} from './parser';
import {isBlockNode, splitIntoBlocks} from './splitIntoBlocks';
import {makeLinkAndUrlRule, makeTextRules} from './textRules';

const BULLET = '• ';

const Title = styled(MixedDirectionHeading)`
  margin: ${sizing(3)}px 0 ${space.xxs};
`;
const LineHolder = styled.View`
  align-self: stretch;
  margin: ${sizing(3)}px 0;
`;
const Paragraph = styled.View`
  margin: ${space.s} 0;
`;
const ListItem = styled.View`
  margin-start: ${space.m};
`;

const HorizontalLine = () => (
  <LineHolder>
    <Divider />
  </LineHolder>
);

const emoji = makeEmojiRule(makeRelativeRuleOrder({emoji: 0.1}).emoji, ({src, text}, key) => (
  <Emoji key={key} src={src} label={text} />
));

/** Renders a paragraph. Its headings, list items and dividers become blocks between the texts. */
const renderBlocks = (content: Content['content'], renderNodes: RenderNodes): ReactNode[] =>
  splitIntoBlocks(content).map((part, index) => {
    const views = renderNodes(part);
    // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text never change their order
    if (isBlockNode(part[0])) return <Fragment key={index}>{views}</Fragment>;
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text never change their order
      <MixedDirectionText key={index}>{views.length === 1 ? views[0] : views}</MixedDirectionText>
    );
  });

const createTextRenderer =
  (props: TextProps) =>
  ({content}: Content, renderNodes: RenderNodes, {key}: NodePosition) => (
    <MixedDirectionText key={key} {...props}>
      {renderNodes(content)}
    </MixedDirectionText>
  );

type Options = {
  /** Called when the user presses a link, before the link opens. */
  onLinkPress?: (url: string) => void;
};

/** Returns the rules for texts of organizers, which can contain headings, lists and dividers. */
const makeDescriptionRules = ({onLinkPress}: Options) => ({
  ...makeTextRules(),
  ...makeLinkAndUrlRule({onPress: onLinkPress}),
  emoji,
  paragraph: {
    ...baseRules.paragraph,
    render: ({content}: Content, renderNodes: RenderNodes, {key}: NodePosition): ReactNode => (
      <Fragment key={key}>{renderBlocks(content, renderNodes)}</Fragment>
    ),
  },
  text: {...baseRules.text, render: ({content}: {content: string}) => content},
  strong: {...baseRules.strong, render: createTextRenderer({size: 'small'})},
  list: {
    ...listItemRule,
    render: ({content}: Content, renderNodes: RenderNodes, {key}: NodePosition): ReactNode => (
      <MixedDirectionText key={key}>
        {BULLET}
        {renderNodes(content)}
      </MixedDirectionText>
    ),
  },
  bold: {...boldRule, render: createTextRenderer({weight: 'bold'})},
  horizontalLine: {
    ...horizontalLineRule,
    render: (_: object, __: RenderNodes, {key}: NodePosition) => <HorizontalLine key={key} />,
  },
  heading: {
    ...headingRule,
    render: ({content}: Content, renderNodes: RenderNodes, {key}: NodePosition) => (
      <Title key={key} size={6}>
        {renderNodes(content)}
      </Title>
    ),
  },
});

/** Creates a function that renders the description of a tournament or mission. */
export const makeDescriptionParser = (options: Options) =>
  makeParser(makeDescriptionRules(options));

/**
 * Creates a function that renders the rules of a hub. Unlike in other descriptions, there is space
 * around paragraphs, and list items are indented.
 */
export function makeHubRulesParser(options: Options) {
  const rules = makeDescriptionRules(options);
  return makeParser({
    ...rules,
    paragraph: {
      ...rules.paragraph,
      render: ({content}: Content, renderNodes: RenderNodes, {key}: NodePosition) => (
        <Paragraph key={key}>{renderBlocks(content, renderNodes)}</Paragraph>
      ),
    },
    list: {
      ...rules.list,
      render: (node: Content, renderNodes: RenderNodes, position: NodePosition) => (
        <ListItem key={position.key}>{rules.list.render(node, renderNodes, position)}</ListItem>
      ),
    },
  });
}
