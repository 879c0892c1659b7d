import type {ReactNode} from 'react';
import {View} from 'react-native';
import {AsyncList, type AsyncListProps} from './AsyncList';
import {PlaceholderRows} from './PlaceholderRows';
import {SectionHeading} from './SectionHeading';
import {ROW_INSET} from './screenPadding';

export interface Section<Row> {
  key: string;
  /** Without one, the rows stand under no heading. */
  title?: ReactNode;
  endSlot?: ReactNode;
  data: readonly Row[];
}

/** A section's heading, or one of its rows. */
type ListItem<Row> = {key: string; section: Section<Row>; row?: {item: Row; index: number}};

interface Props<Row>
  extends Omit<
    AsyncListProps<ListItem<Row>>,
    'data' | 'keyExtractor' | 'renderItem' | 'getItemType'
  > {
  sections: readonly Section<Row>[] | undefined;
  keyExtractor: (row: Row) => string;
  renderItem: (info: {item: Row; index: number; section: Section<Row>}) => ReactNode;
  /** Rows of one type are recycled among each other. */
  getItemType?: (row: Row) => string;
}

/** An `AsyncList` under headings. A section without rows isn't shown. */
export function AsyncSectionList<Row>({
  sections,
  keyExtractor,
  renderItem,
  getItemType,
  rowInset = ROW_INSET,
  loading,
  ...listProps
}: Props<Row>) {
  const rowCount = sections?.reduce((count, {data}) => count + data.length, 0);
  const listItems = sections?.flatMap((section): ListItem<Row>[] => [
    ...(section.title && section.data.length ? [{key: section.key, section}] : []),
    ...section.data.map((item, index) => ({
      key: `${section.key} ${keyExtractor(item)}`,
      section,
      row: {item, index},
    })),
  ]);
  return (
    <AsyncList
      placeholder={<PlaceholderRows hasHeading />}
      {...listProps}
      // Headings are rows of no page.
      loading={{...loading, loadMore: loading.loadMore && (() => loading.loadMore?.(rowCount))}}
      data={listItems}
      rowInset={0}
      keyExtractor={({key}) => key}
      getItemType={({row}) => (row ? (getItemType?.(row.item) ?? 'row') : 'heading')}
      renderItem={({item: {section, row}}) =>
        row ? (
          <View style={{paddingHorizontal: rowInset}}>{renderItem({...row, section})}</View>
        ) : (
          <SectionHeading endSlot={section.endSlot}>{section.title}</SectionHeading>
        )
      }
    />
  );
}
