/*
 * Renders 1000 chat-like rows with `FlashList`, which reuses row views while scrolling. Each row
 * parses its message into rich text when it renders, so parsing is part of the work being tested.
 */
import {FlashList} from '@shopify/flash-list';
import {Avatar} from '#/ui/avatar/Avatar';
import {makeParser} from '#/ui/richtext/parser';
import {makeLinkAndUrlRule, makeTextRules} from '#/ui/richtext/textRules';
import ListContent from '#/ui/surfaces/ListContent';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';

const WORDS =
  'gg **well played**, see https://example.com/match/1-2-3 and [the bracket](https://example.com)';

/**
 * Messages repeat the text one to four times, so the rows differ in height: Player 1 has one line
 * break less than Player 2, and Player 5 starts again with a single copy.
 */
const ROWS = Array.from({length: 1000}, (_, n) => ({
  name: `Player ${n + 1}`,
  message: Array(1 + (n % 4))
    .fill(WORDS)
    .join('\n'),
}));

/**
 * Created once for all rows, as building the rules in each row would add work while scrolling.
 */
const parse = makeParser({...makeTextRules(), ...makeLinkAndUrlRule({type: 'message'})});

/**
 * Views don't shrink by default in React Native. This lets long messages wrap beside the avatar.
 */
const Texts = styled.View`
  flex-shrink: 1;
`;

function Row({name, message}: (typeof ROWS)[number]) {
  return (
    <ListContent
      isTopAligned
      leftSlot={<Avatar />}
      middleSlot={
        <Texts>
          <Text weight="bold">{name}</Text>
          {parse({}, message)}
        </Texts>
      }
    />
  );
}

/** A list that is as long as a large chat, to test how smoothly it scrolls. */
export default function LongList() {
  return (
    <FlashList
      testID="rows"
      data={ROWS}
      keyExtractor={({name}) => name}
      renderItem={({item}) => <Row {...item} />}
    />
  );
}
