import {FormattedMessage} from 'react-intl';
import {View} from 'react-native';
import {need} from '#/core/requests/requestArgsHooks';
import {useGetRuleById} from '#/hubs/data/rules/hooks';
import {parseCustomRules} from '#/hubs/data/rules/parseCustomRules';
import {sharedMessages} from '#/l10n/sharedMessages';
import {EDGE} from '#/ui/loaded/edges';
import {SectionHeading} from '#/ui/loaded/SectionHeading';
import {makeHubRulesParser} from '#/ui/richtext/descriptions';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

const Section = styled.View`
  padding: ${space.s} ${EDGE}px ${space.xl};
`;

const parse = makeHubRulesParser({});

export function RulesContent({ruleId}: {ruleId?: string}) {
  const {data: rule} = useGetRuleById(() => ({ruleId: need(ruleId)}));
  if (!rule) return null;
  return (
    <View>
      <SectionHeading>
        <FormattedMessage {...sharedMessages.rules} />
      </SectionHeading>
      {parseCustomRules(rule.body).rules.map(({title, content}, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two sections may have one title
        <Section key={index}>
          <Heading size={5}>{`${index + 1}. ${title.trim()}`}</Heading>
          {content ? parse({}, content) : null}
        </Section>
      ))}
    </View>
  );
}
