/*
 * Shows the player's own profile: his figures, main deck, leader, title and character.
 * GetClassList makes sure that the four title tables are stored, fetching them if one is missing,
 * and then InitializeScene fills the page. The title comes from SET_CLASS_ID, which SetClassText
 * takes apart and looks up in those lists. The buttons only raise flags, which destination turns
 * into the next page.
 */
#include "social/profile/ProfileSetting.h"

#include "avatar/model/AvatarModel.h"
#include "cards/UserCard.h"
#include "cards/decks/ZT_Deck.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "home/HomePages.h"
#include "home/ZT_HomeBg.h"
#include "net/ZT_ApiMng.h"
#include "social/profile/PlayerCard.h"
#include "social/profile/ProfileRequests.h"
#include "ui/widgets/UiParts.h"

REGISTER(ProfileSetting)

namespace {
// Brings the rows of the four title tables under one type, so that indexOf and nameOf serve them
// all; a row type must convert to CLASS_SUB. Null means that no table is stored, which loadTitles
// tells apart from an empty one.
template <class Table>
Ref<ListOf<CLASS_SUB>> storedTitles() {
    const auto rows = ZT_LocalData::loadData<Table>();
    if (!rows) return {};
    auto titles = make<ListOf<CLASS_SUB>>();
    for (auto& row : rows) titles->push_back(row.get());
    return titles;
}
}  // namespace

// The flags are tested in order, so going back wins over the two editors.
Home::E_PAGE ProfileSetting::destination() const {
    if (isBackButton) return Home::MY_PAGE;
    if (isProfileEdit) return Home::PROFILE_EDIT_MESSAGE;
    return isUserNameChange ? Home::PROFILE_EDIT_NAME : Home::NONE;
}

bool ProfileSetting::loadTitles() {
    // All four are loaded before the test, so one missing table doesn't keep the others from being
    // used.
    listClassSub = storedTitles<CLASS_SUB>();
    listClassCon = storedTitles<CLASS_CON>();
    listClassMain = storedTitles<CLASS_MAIN>();
    listClassEvent = storedTitles<CLASS_EVENT>();
    return listClassSub && listClassCon && listClassMain && listClassEvent;
}

void ProfileSetting::GetClassList() {
    if (loadTitles()) return InitializeScene();
    // If this request fails, InitializeScene isn't called and the page stays unfilled.
    ZT_ApiMng::send("GetUserClassListAPI2", make<GetUserClassListAPI>(bind(this, &ProfileSetting::_onGetUserClassListAPI2)));
}

void ProfileSetting::_onGetUserClassListAPI2(bool bConnect) {
    if (bConnect) InitializeScene();
}

void ProfileSetting::InitializeScene() {
    isBackButton = false;
    // Loads again because the lists are still incomplete when the call comes from the reply. The
    // result can be ignored, as the lookups accept null lists.
    loadTitles();
    const Ref<U_STATUS> status = ZT_User::Status();
    profileBox = child("ProfileBox");
    gClassObj = child("ProfileBox/NameBox/ClassText");

    home().background().drawStand(true);
    if (const Ref<Object> stand = PlayerCard::stand()) {
        UiParts::dress(stand, "Costume_ChangeOfClothes_Stand");
        stand->setAnchoredPosition({0, 0});
    }
    constexpr std::pair<const char*, const char*> captions[] = {
        {"ProfileBox/LvBox/Level", "LevelHead"},
        {"ProfileBox/AttBox/Title", "SongPower"},
        {"ProfileBox/DefBox/Title", "Def"},
        {"ProfileBox/HpBox/Title", "HP"},
        {"ProfileBox/TotalPowerBox/Title", "TotalPower"},
        {"BackgroundBubble/ProfileEditBtn/Text", "Profile_EditComment"},
        {"BackgroundBubble/UserNameChangeBtn/Text", "Profile_ChangeUserName"},
        {"BackgroundBubble/ClassListBtn/Text", "Profile_ClassList"},
    };
    for (auto [path, textId] : captions) write(path, ZT_CommonText::Get(textId));
    PlayerCard::write(profileBox, "NameBox/Text", status->USER_NAME);
    PlayerCard::write(profileBox, "LvBox/Text", toText(status->LV));
    PlayerCard::write(profileBox, "TotalPowerBox/Value", toText(status->TOTAL_POWER));
    PlayerCard::write(profileBox, "CommentBox/Text", status->COMMENT);
    showDeck(*status);
    SetClassText();
    placeAvatar();
    // The page is made opaque last, when its contents are in place.
    object().get<OpacityGroup>()->setAlpha(1);
}

void ProfileSetting::showDeck(const U_STATUS& status) {
    const Ref<ZT_Deck> deck = object().get<ZT_Deck>();
    const DeckStatus* stored = deck->GetUserDeckStatus(status.MAIN_DECK_ID);
    // An unknown deck falls back to a default DeckStatus, so the three boxes are written in any
    // case.
    const DeckStatus totals = stored ? *stored : DeckStatus();
    PlayerCard::write(profileBox, "AttBox/Value", toText(totals.TotalAttack));
    PlayerCard::write(profileBox, "DefBox/Value", toText(totals.TotalDefense));
    PlayerCard::write(profileBox, "HpBox/Value", toText(totals.TotalHp));
    const UserCards* cards = deck->GetUserDeckCardDatas(status.MAIN_DECK_ID);
    // The leader is the first card of the main deck. Without one the card's object is left
    // untouched.
    if (!cards || cards->empty() || !cards->front()) return;
    PlayerCard::showLeader(child("ProfileBox/CardSprite"), cards->front()->CardId, int(cards->front()->Attribute));
}

void ProfileSetting::placeAvatar() {
    // A character that is already there is used again; otherwise one is built from the active
    // avatar row. Without a row or a model the stand stays empty.
    Ref<Object> character = Object::findEvenHidden(CHARACTER_OBJECT);
    if (!character) {
        const Ref<L_USER_AVATAR> row = ZT_LocalData::loadFirst<L_USER_AVATAR>({{"IS_ACTIVE", 1}});
        const Ref<ZT_Avatar> model = row ? PlayerCard::createModel(AvatarModel::versionOf(*row), row->CHARACTER_ID) : nullptr;
        if (!model) return;
        model->setup(*row);
        character = &model->object();
    }
    // This name is how the next call and ProfilePage::onDestroy find the character.
    character->setName(CHARACTER_OBJECT);
    character->setPosition({0, 0.6f, 0});
}

// --- the title in use ---

int ProfileSetting::indexOf(const Titles& titles, int classId) {
    // A null list ends the loop at once and gives -1. Of several rows with the same id the first
    // counts.
    for (int i = 0; titles && i < int(titles->size()); ++i)
        if (titles->at(i)->CLASS_ID == classId) return i;
    return -1;
}

Text ProfileSetting::nameOf(const Titles& titles, int classId) {
    const int index = indexOf(titles, classId);
    return index < 0 ? Text() : titles->at(index)->CLASS_NAME;
}

/// The event title that this id names, which counts as chosen from now on. Where it names none by its form, the first one.
Text ProfileSetting::eventName(const Text& setClassId) {
    // An empty id, or one with a hyphen such as "3-5-7", isn't an event's and leaves nEventId as
    // it was. "12" sets nEventId to 12 and gives that title's name, or an empty text if the list
    // doesn't have it.
    if (setClassId.empty() || setClassId.find('-') != setClassId.npos)
        return listClassEvent && !listClassEvent->empty() ? listClassEvent->front()->CLASS_NAME : Text();
    nEventId = readInt(setClassId).value_or(0);
    return nameOf(listClassEvent, nEventId);
}

void ProfileSetting::SetClassText() {
    if (!gClassObj || !gClassObj->get<Label>()) return;
    const Text id = ZT_User::Status()->SET_CLASS_ID;
    Text name = eventName(id);
    // A normal title replaces the event's name found above. "3-5-7" joins the names of sub 3, con
    // 5 and main 7 without a space. An id without a hyphen gives one part and keeps the event's
    // name.
    if (std::vector<Text> ids = split(id, "-"); ids.size() > 1 && listClassSub && listClassCon && listClassMain) {
        // Guards the access to three places: "3-5" gets an empty third part, which is read as -1
        // and finds no name.
        ids.resize(3);
        auto word = [&ids](const Titles& titles, int place) { return nameOf(titles, readInt(ids[place]).value_or(-1)); };
        const Text words[] = {word(listClassSub, 0), word(listClassCon, 1), word(listClassMain, 2)};
        // One unknown part empties the whole title, so that half a title is never shown.
        name = std::ranges::any_of(words, &Text::empty) ? Text() : join(words, "");
    }
    PlayerCard::showTitle(gClassObj, name);
    // The window hides the card, and stays open after a change.
    PlayerCard::write(goWindow, "Worn/Title", name.empty() ? ZT_CommonText::Get("Profile_NoClass") : name);
}
