/*
 * Builds the list of watched talks for the selected area and replays one when its row is tapped.
 * findParts must run first, since the request and the rows use the parts it finds. requestList
 * then asks the server, and a successful reply leads to createItems, which joins the watched talks
 * with their master records.
 */
#include "story/TalkList.h"

#include "core/AssetBundleMng.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/assets/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "net/ZT_ApiMng.h"
#include "story/TalkRequests.h"
#include "story/ZT_TalvekMng.h"

namespace {
template <class T>
ListOf<T> ofSelectedArea() {
    return *ZT_LocalData::loadOrEmpty<T>({{"AREA_ID", UserSelectQuestInfo::SelectAreaId}});
}
}  // namespace

void TalkList::findParts(Component& menu) {
    menu_ = &menu;
    talkScrollView = menu.child("TalkMenuBox/ScrollView");
    talkTable = talkScrollView->child("ScrollContent");
    talkTitleText = menu.child("TalkMenuBox/TitleImage/Text");
    talkPrefab = Resources::load<Template>("Graphics/Home/Prefab/talkNode");
}

// Bound to the menu because TalkList itself is no component.
void TalkList::requestList() { ZT_ApiMng::send(make<GetUserTalkListAPI>(bind(menu_.get(), [this](bool bConnect) { _onGetUserTalkListAPI(bConnect); }))); }

void TalkList::_onGetUserTalkListAPI(bool bConnect) {
    if (bConnect && talkTable) createItems();
}

void TalkList::dress(const Ref<Object>& place, const char* sprite) const {
    // A picture that can't be loaded leaves the template's own sprite in place.
    if (auto found = AssetBundleMng::load<Sprite>(TalkAssetPath, format("{0}.png", sprite))) place->get<Image>()->setSprite(found);
}

/// An event is no area, and keeps the template's title.
void TalkList::showTitle() {
    const auto areas = ofSelectedArea<M_AREA>();
    // For area 3 the first line reads "第3章", with the area's name below it.
    if (!areas.empty()) talkTitleText->get<Label>()->setText(format("第{0}章\r\n{1}", areas.front()->AREA_ID, areas.front()->NAME));
}

void TalkList::createItems() {
    dress(menu_->child("TalkMenuBox"), "area_bg");
    dress(menu_->child("TalkMenuBox/BackBtn"), "back_btn");
    auto talks = ofSelectedArea<M_TALK>();
    const auto watched = ofSelectedArea<U_TALK>();
    // With nothing watched the table is hidden and the title stays as the template has it.
    talkTable->setActive(!watched.empty());
    if (watched.empty()) return;
    showTitle();
    // Rows are added without removing earlier ones, so a second run on the same table would repeat
    // them.
    for (size_t i = 0; i < watched.size(); ++i) {
        // A watched talk without a master record still gets a row, with an empty title and the id
        // 0.
        const Ref<M_TALK> talk = talks.find(&M_TALK::TALK_ID, watched[i]->TALK_ID);
        const Ref<Object> row = talkPrefab->instantiate(talkTable);
        row->setName(format("Item{0}", i));
        row->setScale(1);
        dress(row, "btn");
        dress(row->child("Arrow"), "btn_mark");
        row->child("Text")->get<Label>()->setText(talk ? talk->TITLE : Text());
        row->get<Button>()->onClick.add(bind(menu_.get(), [nTalkId = talk ? talk->TALK_ID : 0] { OnClickTryButton(nTalkId); }));
    }
}

void TalkList::OnClickTryButton(int nTalkId) {
    ZT_Sound::playClick();
    ZT_TalvekMng::drawTalvek(nTalkId, {}, false);
}
