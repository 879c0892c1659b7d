import type {ReactNode} from 'react';
import {removeBidiControls} from '#/l10n/bidiControls';

export type RichTextNode = {type: string};

/** What the caller of a parser hands to its rules; `inline` is true inside paragraphs. */
export type ParseState = Record<string, unknown> & {inline?: boolean};

/** The text consumed, then the groups, as a regular expression gives them. */
export type Capture = readonly (string | undefined)[];

export interface ParserRule<F extends object = object> {
  /** Lower is tried first; fractions place a rule between two others. */
  order: number;
  /** How many plain texts take as long to draw as one of its views. */
  cost?: number;
  match(source: string, state: ParseState): Capture | null | undefined;
  parse(capture: Capture, parseInside: ParseInside, state: ParseState): F;
}

export interface MarkdownRule<F extends object = object> extends ParserRule<F> {
  /** Without one, a node shows what it holds. */
  render?(node: F, renderNodes: RenderNodes, position: NodePosition): ReactNode;
}

export type ParseInside = (source: string | undefined) => RichTextNode[];
export type RenderNodes = (nodes: readonly RichTextNode[]) => ReactNode[];
/** The node's index among its siblings, which its view takes as key. */
export type NodePosition = {key: number};
export type RuleSet = Record<string, MarkdownRule>;

export type TextNode = RichTextNode & {content: string};

export const isTextNode = (node: RichTextNode | undefined): node is TextNode =>
  node?.type === 'text' && 'content' in node && typeof node.content === 'string';

/**
 * Players and organisers write what they like. Hardly a text comes near these limits; past them the
 * rest stays as it was typed, so that no text can hold the app up.
 */
export type ParserLimits = {steps: number; views: number};

const MAX_DEPTH = 16;
/** An organiser's is a whole page, and may be a book of rules. */
const ORGANIZER_TEXT_LIMITS: ParserLimits = {steps: 20_000, views: 5000};
/** A player's is a row among others. */
export const PLAYER_TEXT_LIMITS: ParserLimits = {steps: 3000, views: 200};

/**
 * Turns a text into nodes: at every place the first rule that matches takes what it matched. Our
 * own, because the libraries that take rules freeze for seconds over some thousand open brackets.
 */
export function makeNodeParser(rules: RuleSet, limits = ORGANIZER_TEXT_LIMITS) {
  const sortedRules = Object.entries(rules).sort(([, a], [, b]) => a.order - b.order);

  return (source: string, initialState?: ParseState): RichTextNode[] => {
    const states = {
      block: {...initialState, inline: false},
      inline: {...initialState, inline: true},
    };
    let steps = 0;
    let views = 0;

    function parse(text: string, depth: number): RichTextNode[] {
      const nodes: RichTextNode[] = [];
      const state = depth ? states.inline : states.block;
      const parseInside: ParseInside = inside => parse(inside ?? '', depth + 1);

      function parseNext(rest: string): string {
        if (depth > MAX_DEPTH || ++steps > limits.steps || views >= limits.views) {
          const remainingText = depth ? rest : rest.trim();
          if (!remainingText) return rest;
          // A phone draws no text that stands outside a paragraph.
          const content = depth === 0 && rules.paragraph ? [] : nodes;
          if (content !== nodes) nodes.push({type: 'paragraph', content} as RichTextNode);
          appendText(content, remainingText);
          return rest;
        }
        for (const [type, rule] of sortedRules) {
          const capture = rule.match(rest, state);
          const consumed = capture?.[0];
          if (!capture || !consumed) continue;
          const node = {type, ...rule.parse(capture, parseInside, state)};
          const count = nodes.length;
          if (isTextNode(node)) appendText(nodes, node.content);
          else nodes.push(node);
          if (nodes.length > count) views += rule.cost ?? 1;
          return consumed;
        }
        return appendText(nodes, rest.slice(0, 1));
      }

      let rest = text;
      while (rest) rest = rest.slice(parseNext(rest).length);
      return nodes;
    }
    return parse(source, 0);
  };
}

/** Texts that follow each other are one node: fewer views, and one direction for the whole run. */
function appendText(nodes: RichTextNode[], content: string): string {
  const last = nodes.at(-1);
  if (isTextNode(last)) last.content += content;
  else nodes.push({type: 'text', content} as TextNode);
  return content;
}

/** Turns nodes into views with the renderers of their rules. */
function makeRenderer(rules: RuleSet): RenderNodes {
  const renderNodes: RenderNodes = nodes =>
    nodes.map((node, key) => {
      const render = rules[node.type]?.render;
      if (render) return render(node, renderNodes, {key});
      const content = 'content' in node ? node.content : undefined;
      return Array.isArray(content) ? renderNodes(content) : (content as ReactNode);
    });
  return renderNodes;
}

/** A function that draws a text written in the dialect of the given rules, one view for each block. */
export function makeParser(rules: RuleSet, limits?: ParserLimits) {
  const parse = makeNodeParser(rules, limits);
  const renderNodes = makeRenderer(rules);
  return (state: ParseState | undefined, source: string): ReactNode[] =>
    // The blank line closes the last paragraph.
    source.trim()
      ? renderNodes(parse(`${removeBidiControls(source).replace(/\r\n?/g, '\n')}\n\n`, state))
      : [];
}

/** A match at the place that the parser has come to; the pattern begins with "^". */
export const matchAnywhere =
  (...patterns: RegExp[]): ParserRule['match'] =>
  source =>
    findFirstMatch(patterns, source);

/** The same, inside paragraphs only. Of several patterns the first that fits counts. */
export const matchInParagraph =
  (...patterns: RegExp[]): ParserRule['match'] =>
  (source, {inline}) =>
    inline ? findFirstMatch(patterns, source) : null;

function findFirstMatch(patterns: readonly RegExp[], source: string): Capture | null {
  for (const pattern of patterns) {
    const capture = pattern.exec(source);
    if (capture) return capture;
  }
  return null;
}
