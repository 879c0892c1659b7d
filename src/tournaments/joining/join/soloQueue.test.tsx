/*
 * Checks that a solo queue is shown as closed when the request for it fails with status 404, both
 * after pressing the join button and on the queue's own screen. The adapter answers each request
 * with that error, so the opening time can only come from the `queueConfiguration` in the prepared
 * store.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {AxiosError, type AxiosResponse} from 'axios';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../../tests/renderInApp';
import {DefaultJoinTournament} from './DefaultJoinTournament';
import {JoinSoloQueue} from './JoinSoloQueueScreen';

const HOUR = 3_600_000;

test.each([
  ['in an hour', HOUR, /^Opens \d/],
  ['an hour ago', -HOUR, 'This queue is currently closed'],
])(
  'shows a queue as closed if the service has none and it opens %s',
  async (_, opensIn, expected) => {
    zelvanApi.setAdapter(async config => {
      const response = {
        config,
        status: 404,
        statusText: '',
        headers: {},
        data: {},
      } as AxiosResponse;
      // An adapter has to throw for an error status itself, because axios treats a returned
      // response as a success. The error carries the response so that its status can be read.
      throw new AxiosError('', undefined, config, {}, response);
    });
    // With +1 hour, the queue is open from one to two hours from now. With -1 hour, it ends at the
    // current moment and so has already closed when the screen renders.
    const opens = Date.now() + opensIn;
    const queueConfiguration = {
      allowedQueueJoin: true,
      queueJoinStart: opens,
      queueJoinEnd: opens + HOUR,
    };
    const cup = {id: 'c', status: 'join', rankingType: 'team', queueConfiguration};
    const state = {
      session: {guid: 'me'},
      championship: {
        entities: {c: cup},
      },
    } as unknown as Partial<RootState>;
    const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 20)));

    const {unmount} = renderInApp(<DefaultJoinTournament championshipId="c" />, {state});
    await settle();
    fireEvent.press(screen.getByText('Join tournament'));
    await settle();
    expect(screen.getByText(expected)).toBeOnTheScreen();
    unmount();

    const params = {championshipId: 'c'};
    renderInApp(<JoinSoloQueue route={{params}} />, {state});
    await settle();
    expect(screen.getByText('Solo unavailable')).toBeOnTheScreen();
    expect(screen.getByText(expected)).toBeOnTheScreen();
  },
);
