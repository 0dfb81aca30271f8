#pragma once
#include "engine/object/Component.h"

class Template;

/// The list of the talks that were watched at the selected area, as the window and the page both show it in their "TalkMenuBox".
class TalkList {
public:
    /// Replays it, without a record.
    static void OnClickTryButton(int nTalkId);

protected:
    explicit TalkList(const char* sAssetPath) : TalkAssetPath(sAssetPath) {}
    void findParts(Component& menu);
    /// Asks the server, and builds the rows when it has answered.
    void requestList();
    void _onGetUserTalkListAPI(bool bConnect);
    void createItems();

    const char* TalkAssetPath;  // the bundle of its pictures
    Ref<Object> talkScrollView, talkTable, talkTitleText;
    Ref<Template> talkPrefab;

private:
    void dress(const Ref<Object>& place, const char* sprite) const;
    void showTitle();

    Ref<Component> menu_;
};
