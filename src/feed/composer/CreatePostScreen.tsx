/*
 * Shows the screen for writing a new post with an optional picture. Text and mentions live in
 * `usePostInput`, the picture and its upload in `usePostPicture`, and `getPostContent` joins both
 * for sending and for keeping an unsent post. The publish button sits in the header, outside this
 * component's own tree, and gets its state through `usePublishButton`. Publishing marks the screen
 * as sent, dispatches the request and navigates home without waiting for the response.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {selectAccount} from '#/auth/currentUser/account';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {withMeta} from '#/core/legacyRequests/createApiModule';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {createPost} from '#/feed/data/socialActions';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useHeaderButtons} from '#/navigation/header/useHeaderButtons';
import {randomId} from '#/platform/random';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {useAfterAutocorrection} from '#/ui/composer/useAfterAutocorrection';
import Chip from '#/ui/controls/Chip';
import Author from '#/ui/display/Author';
import {EmojiKeyboardLayout} from '#/ui/emoji/EmojiKeyboardLayout';
import {useAutoFocus} from '#/ui/inputs/useAutoFocus';
import KeyboardDismissView from '#/ui/keyboard/KeyboardDismissView';
import {appIcons} from '#/ui/media/appIcons';
import {sizing} from '#/ui/theme/tokens';
import {PictureSourceSheet} from '#/ui/upload/PictureSourceSheet';
import {PicturePreview} from './PicturePreview';
import {PostInputAutocompleteMenu} from './PostInputAutocompleteMenu';
import {PostTextInput} from './PostTextInput';
import {usePostInput} from './usePostInput';
import {usePostPicture} from './usePostPicture';
import {useUnsentPost} from './useUnsentPost';

/**
 * Shows the "Publish" button in the header. Its callback is stable, so that the header doesn't
 * rerender with every keystroke.
 */
function usePublishButton(disabled: boolean, onPublish: () => void): void {
  const label = useIntl().formatMessage(sharedMessages.publishPost);
  // Because the header keeps one function, that function has to look up the newest `onPublish`
  // when it runs. One from an earlier render would send outdated text.
  const publishLatest = useLatestCallback(useAfterAutocorrection(onPublish));
  useHeaderButtons({
    right: (
      <Button variant="filled" disabled={disabled} onPress={publishLatest}>
        {label}
      </Button>
    ),
  });
}

export function CreatePostScreen() {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  // Without an account, the fallbacks give an empty user ID and no name or avatar, so the screen
  // can still render.
  const {guid: userId = '', nickname, avatar, verified} = useAppSelector(selectAccount) ?? {};
  const input = usePostInput(true);
  const {inputRef, insertWord, autocompleteState} = input;
  const picture = usePostPicture(userId);
  const [isPicking, setIsPicking] = useState(false);
  // Nothing here sets this back to false. Once sent, the button stays disabled and the text
  // read-only, so a second press can't create a second post.
  const [isSent, setIsSent] = useState(false);

  // The server gets the picture as one more reference, after those from the text. Without an
  // upload ID, `uploads` is empty and the post has only the text's references.
  const getPostContent = () => {
    const {references, ...content} = input.getPostContent();
    const uploads = picture.uploadId ? [{type: 'upload', id: picture.uploadId} as const] : [];
    return {...content, references: [...references, ...uploads]};
  };

  // A new post belongs to no other post, hence `undefined` where the comment editor passes a post
  // ID.
  const createSendAttempt = useUnsentPost(undefined, {
    text: autocompleteState.value,
    // The references contain only the upload's ID, but the preview needs the picture's URI, so the
    // URI is saved next to them.
    getContent: () => ({...getPostContent(), pictureUri: picture.uri}),
    restore(unsentPost) {
      input.restore(unsentPost);
      const upload = unsentPost.references.find(reference => reference.type === 'upload');
      // The picture is restored only if both its URI and its upload ID were kept. Otherwise, only
      // the text comes back.
      if (upload && unsentPost.pictureUri) picture.restore(unsentPost.pictureUri, upload.id);
    },
  });

  // Publishing waits for a running upload, because the post can refer to the picture only by its
  // upload ID. The text is required even if there is a picture.
  usePublishButton(isSent || picture.isUploading || !autocompleteState.value.trim(), () => {
    setIsSent(true);
    // The picture's URI goes into the action's meta and not into the payload, so it is available
    // locally without being part of the post's content.
    dispatch(
      withMeta(createPost.request)(
        {requestId: `createPostRequest_${randomId()}`, pictureUri: picture.uri},
        {
          ...getPostContent(),
          type: 'post',
          profile: {id: userId, type: 'user'},
        },
        createSendAttempt(),
      ),
    );
    navigation.navigate('TabBar', {screen: 'HomeNavigator'});
  });

  // `useAutoFocus` is called inside this JSX, so the text input must not become conditional: hooks
  // have to run in every render. The source sheet reports through `onPreparingChange` while a
  // picture is being chosen, which disables publishing before any upload has started.
  return (
    <>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        // Without `flex: 1`, a long post would squeeze the list of suggestions below it.
        style={{flex: 1}}
        contentContainerStyle={{flexGrow: 1}}
      >
        <KeyboardDismissView contentContainerStyle={{gap: sizing(3), padding: SCREEN_PADDING}}>
          <Author avatar={avatar} title={nickname} verified={verified} />
          <PostTextInput
            input={input}
            placeholder={formatMessage(sharedMessages.startWritingPost)}
            numberOfLines={4}
            maxLines={10}
            autoFocus={useAutoFocus(inputRef)}
            editable={!isSent}
          />
          <Chip
            label={formatMessage(sharedMessages.image)}
            nonInteractiveSlotIcon={appIcons.icon_image}
            style={{alignSelf: 'flex-start'}}
            onPress={() => setIsPicking(true)}
          />
          {picture.uri ? (
            <PicturePreview
              uri={picture.uri}
              isUploading={picture.isUploading}
              hasFailed={picture.hasFailed}
              onRemove={picture.remove}
            />
          ) : null}
        </KeyboardDismissView>
      </ScrollView>
      <EmojiKeyboardLayout inputRef={inputRef} insertWord={insertWord}>
        <PostInputAutocompleteMenu
          query={input.wordToComplete}
          onHide={input.hideSuggestions}
          onEmojiPress={input.onEmojiPress}
          onMentionPress={input.onMentionPress}
        />
      </EmojiKeyboardLayout>
      <PictureSourceSheet
        sources={['camera', 'gallery']}
        isVisible={isPicking}
        onClose={() => setIsPicking(false)}
        onPick={picture.pick}
        onPreparingChange={picture.setIsPreparing}
      />
    </>
  );
}
