/*
 * Visits general screens for video, formatted text, errors and images. Media addresses are built
 * from the sandbox's `url`.
 */
import type {Visits} from '../visit';

export const visits: Visits = {
  AndroidVideoModal: {
    params: ({url}) => ({progress: 0, videoSource: {uri: `${url}/cdn/highlight.mp4`}}),
  },
  DescriptionDetails: {
    // The description is Markdown, so the heading '# Rules' should appear as 'Rules', without its
    // marker.
    params: () => ({description: '# Rules\n\n* **Be** on time\n* See https://a.test\n\n-----'}),
    shows: 'Rules',
  },
  ErrorScreen: {
    params: () => ({
      title: 'The tournament is full',
      description: [{bold: 'Mirelle'}, ' must be older.'],
    }),
    shows: 'The tournament is full',
  },
  ImagePreview: {
    params: ({url}) => ({source: `${url}/cdn/highlight.jpg`, size: {width: 640, height: 360}}),
    shows: 'Close',
  },
};
