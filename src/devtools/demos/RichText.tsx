/*
 * Runs one sample text through the description parser and the hub rules parser, and shows the
 * results below each other for comparison.
 */
import {ScrollView} from 'react-native';
import {makeDescriptionParser, makeHubRulesParser} from '#/ui/richtext/descriptions';
import {Section} from '../Section';

/**
 * The lines start at the left margin because a template literal would keep any indentation as part
 * of the text.
 */
const SOURCE = `# Welcome to the Winter Cup
Join **64 teams** in one bracket, and read the [full rules](https://example.com/rules) before you sign up. Questions? https://example.com/help?from=description

## How it works
* Check in 30 minutes before the start, or your place goes to somebody on the waiting list
* Play __best of three__

The next paragraph, with some_nick_name. Good luck :gg: :) <3 and no :tears:
-----
مرحبا بكم في البطولة`;

export default function RichText() {
  return (
    <ScrollView>
      <Section caption="Description">{makeDescriptionParser({})({}, SOURCE)}</Section>
      <Section caption="Rules of a hub">{makeHubRulesParser({})({}, SOURCE)}</Section>
    </ScrollView>
  );
}
