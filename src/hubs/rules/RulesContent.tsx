/*
 * Loads the rule text of a hub by its ID, splits the body into sections with `parseCustomRules`,
 * and shows each one with a numbered title and formatted content. `AsyncContent` covers the time
 * before the sections exist.
 */
import {FormattedMessage} from 'react-intl';
import {View} from 'react-native';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useGetRuleById} from '#/hubs/data/rules/hooks';
import {parseCustomRules} from '#/hubs/data/rules/parseCustomRules';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {treatNotFoundAsEmpty} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {makeHubRulesParser} from '#/ui/richtext/descriptions';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

const Section = styled.View`
  padding: ${space.s} ${SCREEN_PADDING}px ${space.xl};
`;

/**
 * Created once for the module, so that renders and sections share one parser.
 */
const parseRuleText = makeHubRulesParser({});

export function RulesContent({ruleId}: {ruleId?: string}) {
  // A hub can lack a rule ID, and `skipIfMissing` covers that case, so no request with an
  // undefined ID is needed.
  const rule = useGetRuleById(() => ({ruleId: skipIfMissing(ruleId)}));
  // The body is parsed only once `rule.data` exists. Sections without a title still count: if the
  // second of three has none, the titles are numbered 1 and 3.
  return (
    <AsyncContent
      request={treatNotFoundAsEmpty(rule)}
      data={rule.data && parseCustomRules(rule.data.body).rules}
      placeholder={<PlaceholderRows pictureSize={0} hasHeading />}
    >
      {rules => (
        <View>
          <SectionHeading>
            <FormattedMessage {...sharedMessages.rules} />
          </SectionHeading>
          {rules.map(({title, content}, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: several sections can have the same title
            <Section key={index}>
              {title ? <Heading size={5}>{`${index + 1}. ${title.trim()}`}</Heading> : null}
              {content ? parseRuleText({}, content) : null}
            </Section>
          ))}
        </View>
      )}
    </AsyncContent>
  );
}
