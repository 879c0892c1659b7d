/*
 * Renders rich text with real components and checks what readers see and can press. The largest
 * part covers links: which labels are kept, which are replaced by the URL, and which URLs stay
 * plain text. Further tests cover pressing a link, reversed names, writing direction, inherited
 * font weight, message colors and both emoji rules. `renderRichText` lets a test replace single
 * text rules, and the mock for opening URLs is shared, so its calls are cleared before each test.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {FormattedMessage} from 'react-intl';
import {Linking, Platform, StyleSheet, Text, View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {render} from '#/ui/testing/render';
import Heading from '#/ui/text/Heading';
import AppText from '#/ui/text/Text';
import {baseRules, makeRelativeRuleOrder} from './baseRules';
import {makeEmojiRule, makeSimplifiedEmojiRule} from './emojiRules';
import {MessageText, MixedDirectionText} from './mixedDirection';
import {makeParser, type ParseState, type RuleSet} from './parser';
import {makeLinkAndUrlRule, makeTextRules} from './textRules';
import {textServices} from './textServices';

const styleOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style);

const renderRichText = (rules: RuleSet, source: string, state?: ParseState) =>
  render(<View>{makeParser({...makeTextRules(), ...rules})(state, source)}</View>);

const openAddress = jest.fn();
textServices.openUrl = openAddress;
beforeEach(() => openAddress.mockClear());

test.each([
  ['https://a.b/%20', 'https://a.b/%20'],
  ['[site](https://a.b)', 'site'],
  ['[**big** site](https://a.b)', 'big'],
  ['[_**big** site_](https://a.b)', '_big site_'],
  ['[](https://a.b)', 'https://a.b'],
  ['[zelvan.com/en](https://www.zelvan.com/x)', 'zelvan.com/en'],
  ['[HTTPS://www.Zelvan.com](https://zelvan.com)', 'HTTPS://www.Zelvan.com'],
  ['[Patch 1.25, e.g. maps](https://a.test)', 'Patch 1.25, e.g. maps'],
  ['[Rules.pdf](https://a.test)', 'Rules.pdf'],
  ['[M\u00fcller.de](https://m\u00fcller.de)', 'M\u00fcller.de'],
  ['https://mu\u0308ller.de:80?a', 'https://mu\u0308ller.de:80?a'],
  ['https://\u092d\u093e\u0930\u0924.com', 'https://\u092d\u093e\u0930\u0924.com'],
  [
    'https://\u0440\u043e\u0441\u0441\u0438\u044f.com',
    'https://\u0440\u043e\u0441\u0441\u0438\u044f.com',
  ],
  ['[We\u2019re here: \u4f60\u597d](https://a.test)', 'We\u2019re here: \u4f60\u597d'],
  ['[YouTube、Twitch【EU】Zelvan](https://a.test)', 'YouTube、Twitch【EU】Zelvan'],
  ['https://my_team.a.test/_x', 'https://my_team.a.test/_x'],
  ['https://ti\u1ebfngvi\u1ec7t.vn', 'https://ti\u1ebfngvi\u1ec7t.vn'],
  ['https://b\u1ea1n.vn/a', 'https://b\u1ea1n.vn/a'],
  ['[Mail: an.ann@c.test](mailto:An.Ann@c.test?subject=a)', 'Mail: an.ann@c.test'],
  ['[help@zelvan.com](mailto:a@evil.test)', 'mailto:a@evil.test'],
  ['https://a.test/\u202emoc.navlez', 'https://a.test/moc.navlez'],
])('renders %j as a link with the label %j', (source, label) => {
  renderRichText(makeLinkAndUrlRule({}), source);
  expect(screen.getByRole('link').props.children).toBe(label);
});

test.each([
  'https://zelvan.com/login',
  'Log in at zelvan.com!',
  'https://zelvan.com@evil.test',
  'zelvan\u200b.com',
  'zelvan\u202e.com',
  'zelvan\uff0ecom',
  '\u202emoc.navlez',
  '//zelvan.com/login',
  'zelvan\u200a.com',
  'https://zelvan\u3002com',
  'zelvan\u3002com',
  'zelvan\ua4f8com',
  'zelvan\u0701com',
  'zelvan\u06d4com',
  'zelvan\u0660com',
  'zelvan\u00b7com',
  'zelvan\u30fbcom',
  'zelvan.com\u3001Twitch',
  'zelvan.com_rules.pdf',
])('replaces the misleading label %j with the URL', label => {
  // This host starts with `zelvan.com` but belongs to `evil.test`. Comparing the end of the host,
  // not its start, tells them apart.
  const target = 'https://zelvan.com.evil.test/a';
  renderRichText(makeLinkAndUrlRule({}), `[${label}](${target})`);
  expect(screen.getByRole('link').props.children).toBe(target);
});

test.each([
  ['[site](javascript:alert(1))', 'javascript:alert(1)'],
  ['[site](JAVA%0Ascript:alert)', 'JAVA%0Ascript:alert'],
  ['[site](https://a.b/100%)', 'https://a.b/100%'],
  ['[site](nowhere)', 'nowhere'],
  ['[site](intent://scan)', 'intent://scan'],
  ['https://zelvan.com@evil.test/', 'https://zelvan.com@evil.test/'],
  ['https://z\u0435lvan.com/', 'https://z\u0435lvan.com/'],
  ['https://zelvan.com\u2044login.evil.test/', 'https://zelvan.com\u2044login.evil.test/'],
  ['https://zelvan.com\u2215a.evil.test/', 'https://zelvan.com\u2215a.evil.test/'],
  ['https://zelvan.com\ua4f8evil.test', 'https://zelvan.com\ua4f8evil.test'],
  ['https://z\u1eb9lvan.com/', 'https://z\u1eb9lvan.com/'],
  ['https://zelvan.com\u3001a.evil.test/', 'https://zelvan.com\u3001a.evil.test/'],
  ['https://\ua4dc\ua4f0.com', 'https://\ua4dc\ua4f0.com'],
  ['https://\u0435\u0440\u0456\u0441.com', 'https://\u0435\u0440\u0456\u0441.com'],
  ['https://a.b/cu\u200b\u200b...', 'https://a.b/cu\u200b\u200b'],
])('renders the unsafe link %j as the text %j', (source, text) => {
  renderRichText(makeLinkAndUrlRule({}), source);
  expect(screen.queryByRole('link')).toBeNull();
  expect(screen.getByText(text)).toBeTruthy();
});

test('previews show URLs as text', () => {
  renderRichText(makeLinkAndUrlRule({type: 'preview'}), '[site](https://a.b)');
  expect(screen.queryByRole('link')).toBeNull();
  expect(screen.getByText('https://a.b')).toBeTruthy();
});

test('removes characters that reverse the text after them', () => {
  const name = '\u202enimda\u2069';
  render(
    <View>
      <AppText>{name}</AppText>
      <Heading size={1}>Team {name}</Heading>
      <AppText>
        <FormattedMessage {...sharedMessages.byOrganizer} values={{organizerName: name}} />
      </AppText>
    </View>,
  );
  for (const text of ['nimda', 'Team nimda', /^by nimda$/i])
    expect(screen.getByText(text)).toBeTruthy();
});

test('a pressed link opens only if the device can open the URL', async () => {
  const canOpen = jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(false);
  const onPress = jest.fn();
  renderRichText(makeLinkAndUrlRule({onPress}), 'https://a.b');
  // The check with `canOpenURL` is asynchronous. The async `act` lets it settle before the
  // expectations run.
  const press = () => act(async () => fireEvent.press(screen.getByRole('link')));
  await press();
  // A rejected check must count like the answer false: no callback and no opened URL.
  canOpen.mockRejectedValue(new Error());
  await press();
  expect(onPress).not.toHaveBeenCalled();
  expect(openAddress).not.toHaveBeenCalled();
  canOpen.mockResolvedValue(true);
  await press();
  expect(onPress).toHaveBeenCalledWith('https://a.b');
  expect(openAddress).toHaveBeenCalledWith('https://a.b');
});

test('text with a Hebrew letter runs from right to left on iOS, and Android detects the direction', () => {
  render(<MixedDirectionText>Hello א</MixedDirectionText>);
  expect(styleOf('Hello א')).toMatchObject({textAlign: 'auto', writingDirection: 'rtl'});
  jest.replaceProperty(Platform, 'OS', 'android');
  // `findDirection` reads the platform while rendering, so the new value only takes effect after
  // another render.
  screen.rerender(<MixedDirectionText>Hello א</MixedDirectionText>);
  expect(styleOf('Hello א').writingDirection).toBe('ltr');
  jest.restoreAllMocks();
});

test('text inside bold text is bold, even with its own `render` function', () => {
  const text = {
    ...baseRules.text,
    // The constant key works because each list of siblings here has one text, at index 0: "a " in
    // the paragraph and "b" in the bold node. No weight is passed, so it must come from
    // `InheritedWeightContext`.
    render: ({content}: {content: string}) => <MessageText key={0}>{content}</MessageText>,
  };
  renderRichText({text}, 'a **b**');
  expect([styleOf('a').fontWeight, styleOf('b').fontWeight]).toEqual(['normal', 'bold']);
});

test('dims messages with `isLowEmphasis`', () => {
  render(<MessageText isLowEmphasis>Hi</MessageText>);
  expect(styleOf('Hi').color).toBe('rgba(255, 255, 255, 0.38)');
  screen.rerender(<MessageText style={{color: 'red'}}>Hi</MessageText>);
  expect(styleOf('Hi').color).toBe('red');
});

test('finds emoji by any alias, and keeps other words between colons as text', () => {
  const {emoji: order} = makeRelativeRuleOrder({emoji: 0.1});
  const emoji = makeEmojiRule(order, ({text}, key) => <Text key={key}>{`emoji ${text}`}</Text>);
  // Both known aliases lead to the same entry, whose `text` is `:joy:`, so it appears twice.
  // `:sad:` is no alias and merges with the space before it.
  renderRichText({emoji}, 'So :face_with_tears_of_joy: :joy: :sad:');
  expect(screen.getAllByText('emoji :joy:')).toHaveLength(2);
  expect(screen.getByText(' :sad:')).toBeTruthy();
});

test('the simplified emoji rule matches any word between colons', () => {
  const emoji = makeSimplifiedEmojiRule(4, (text, key) => <Text key={key}>{`<${text}>`}</Text>);
  // `:)` stays text because the pattern needs a second colon, while underscores and hyphens may be
  // part of the word.
  renderRichText({emoji}, 'a :b_c-d: :)');
  expect(screen.getByText('<:b_c-d:>')).toBeTruthy();
});
