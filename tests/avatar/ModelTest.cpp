/*
 * Dresses character models from costume bundles and checks which sprite each body part shows, then
 * places such models in the home room. dressed() makes a model, sets it up from the user's avatar
 * and waits until its loading is complete; further setup() calls then change a model that already
 * wears something. Because bundles arrive over several frames, many checks are about what may be
 * seen in between and which request wins in the end. The tests of the room compare its saved rows
 * with the numbers that it gives its characters.
 */
#include "Wardrobe.h"
#include "avatar/costumes/UserAvatar.h"
#include "data/records/Social.h"
#include "home/ZT_HomeAvatar.h"
#include "pvp/scene/MatchSide.h"

namespace {
using Rig = ZT_Avatar::E_VERSION;

class AvatarModels : public Wardrobe {
protected:
    // EXPECT is used because ASSERT can't stand in a function that returns a value; after a
    // failure the caller gets a model that is still loading.
    Ref<ZT_Avatar> dressed(int character) {
        Ref<ZT_Avatar> avatar = AvatarModel::create(AvatarModel::versionOf(*avatarOf(character)), character, nullptr);
        avatar->setup(*avatarOf(character));
        EXPECT_TRUE(until([&] { return avatar->isLoadComplete(); }));
        return avatar;
    }
    void settle() {
        // Waits for downloads and decoding as a whole, not for one model, so that a late bundle of
        // an earlier request has had its chance to do harm.
        EXPECT_TRUE(until([] { return !ZT_ApiAssetMng::isConnect() && !Frame::workUnderWay(); }));
        wait(0.2);
    }
};

TEST_F(AvatarModels, AppearOnlyWhenDressedInTheLookOfRankOrChoice) {
    Ref<ZT_Avatar> noza = AvatarModel::create(Rig::SECOND, 1, nullptr);
    noza->setup(*avatarOf(1));
    EXPECT_FALSE(noza->isLoadComplete() || isSeen(*noza, "base_head"));
    ASSERT_TRUE(until([&] { return noza->isLoadComplete(); }));
    EXPECT_TRUE(shows(*noza, "eye", "costume_311_head_max_1", "head"));
    EXPECT_TRUE(shows(*noza, "wear_cloak", "costume_312_body_1", "body"));
    EXPECT_TRUE(shows(*noza, "item_r", "costume_9401_itemr", "Item_R"));
    EXPECT_FALSE(isSeen(*noza, "item_l") || isSeen(*noza, "pet"));

    // The record names the row of the worn head, and with IS_CHANGE set the model shows head_1 in
    // place of head_max_1.
    auto choice = make<L_USER_AVATAR_CHANGE>();
    choice->ID = avatarOf(1)->HAIR_ID, choice->IS_CHANGE = 1;
    ZT_LocalData::saveData(choice);
    hold("costume_311_head_1");
    noza->setup(*avatarOf(1));
    EXPECT_FALSE(noza->isLoadComplete());  // the frame does not wait for the decoding
    ASSERT_TRUE(until([&] { return noza->isLoadComplete(); }));
    EXPECT_TRUE(shows(*noza, "wear_hat", "costume_311_head_1", "head"));
    noza->setup(*avatarOf(1));
    EXPECT_TRUE(noza->isLoadComplete());  // all is at hand

    auto sheetOf = [&](const char* part) { return partOf(*noza, part)->sprite()->texture(); };
    // The captures take the present sheets of head and body before the next setup(). If the eye
    // has changed and the body hasn't, the line compares false with true and reports a mix; if
    // both or neither have changed, it doesn't.
    auto isMixed = [&, eye = sheetOf("eye"), top = sheetOf("bodyupper")] { return (sheetOf("eye") == eye) != (sheetOf("bodyupper") == top); };
    noza->setup(*avatarOf(3));
    // Stops at the first mixed frame, if there is one, so that the check below can catch it.
    EXPECT_TRUE(until([&] { return isMixed() || noza->isLoadComplete(); }));
    EXPECT_FALSE(isMixed()) << "the head of one on the body of the other";
    settle();
    // Item 9501 is worn on the right but drawn in the part "pet", so the hand itself must stay
    // empty.
    EXPECT_EQ(noza->getAvatarItem(ZT_Avatar::E_ASSET_TYPE::ITEM_R)->AVATAR_ITEM_ID, 9501);
    EXPECT_TRUE(shows(*noza, "pet", "costume_9501_itemr", "pet"));
    EXPECT_FALSE(isSeen(*noza, "item_r"));

    Ref<ZT_Avatar> nirel = dressed(4);
    // Nirel has the first rig, whose parts have other names and whose bundles lack the _1 at the
    // end.
    EXPECT_EQ(nirel->eVer, Rig::FIRST);
    EXPECT_TRUE(shows(*nirel, "BHair_Back", "costume_441_head", "head") && shows(*nirel, "AArmLT", "costume_442_body", "body"));
}

TEST_F(AvatarModels, SingInTheirOwnLooksInAMatch) {
    L_TEMP_PVP_USER user;
    user.CHARACTER_ID = 1;
    // These are item ids, as in the names of the bundles, whereas an L_USER_AVATAR holds the ids
    // of the user's rows.
    user.HAIR_ID = 311, user.CLOTHE_ID = 312, user.RIGHT_ID = 9401;
    // Both sides wear the same costume, but team 1 shows the max look of the head and team 2 the
    // plain one.
    for (int team : {1, 2}) {
        user.TEAM_ID = team;
        const Ref<MatchSide> side = instantiate("Graphics/Pvp/Prefab/DeckArea")->get<MatchSide>();
        side->introduce("", user);
        ASSERT_TRUE(until([&] { return side->isDressed(); }));
        EXPECT_TRUE(shows(*side->object().getFirstBelow<ZT_Avatar>(true), "eye", team == 1 ? "costume_311_head_max_1" : "costume_311_head_1", "head"));
    }
}

TEST_F(AvatarModels, ShowTheLastTryWhicheverBundleComesLast) {
    Ref<ZT_Avatar> noza = dressed(1);
    // The bundle of the second body is held beforehand, so that of the first, 212, can come in
    // after it and must then be ignored.
    hold("costume_112_body_1");
    noza->setup(2, spare(212));
    noza->setup(2, spare(112));
    noza->setup(3, spare(9301));
    // Null takes the item off; the bundle of 9301, which is still on its way, must not bring it
    // back.
    noza->setup(3, nullptr);
    settle();
    EXPECT_TRUE(shows(*noza, "bodyupper", "costume_112_body_1", "body"));
    EXPECT_FALSE(isSeen(*noza, "item_l"));
}

TEST_F(AvatarModels, CompleteWhateverIsWrongWithTheirBundles) {
    hold("items", "empty_itemr");
    hold("items", "empty_body_1");
    L_FRIEND other;
    // Four kinds of trouble in one record: no path for the head, bundles without usable contents
    // for the body and the right hand, and an unlisted name for the left. The model wore a full
    // costume before, so head and body must fall back on the common parts and the hands must
    // become empty.
    other.HAIR_ASSET_PATH = "", other.CLOTHE_ASSET_PATH = "Empty_Body";
    other.LEFT_ASSET_PATH = "Unlisted_ItemL", other.RIGHT_ASSET_PATH = "Empty_ItemR", other.RIGHT_SP_TYPE = 0;
    Ref<ZT_Avatar> avatar = dressed(1);
    avatar->setup(other);
    settle();
    EXPECT_TRUE(avatar->isLoadComplete());
    EXPECT_TRUE(shows(*avatar, "base_head", "common", "CharacterV2/Head") && shows(*avatar, "bodyupper", "common", "CharacterV2/Body"));
    EXPECT_FALSE(isSeen(*avatar, "item_l") || isSeen(*avatar, "item_r") || avatar->getAvatarItem(ZT_Avatar::E_ASSET_TYPE::HEAD));

    L_USER_AVATAR unknown;
    unknown.HAIR_ID = unknown.RIGHT_ID = 987654;
    // Ids without a row must not keep a model of either rig waiting for ever.
    for (Rig rig : {Rig::FIRST, Rig::SECOND}) {
        avatar = AvatarModel::create(rig, 9, nullptr);
        avatar->setup(unknown);
        EXPECT_TRUE(until([&] { return avatar->isLoadComplete(); }));
    }

    avatar->setup(*avatarOf(2));
    play();
    // The bundles are cleared away while the model still loads from them; it must get them again
    // and finish.
    ZT_ApiAssetMng::disponeUnwanted();  // as a change of page does
    EXPECT_TRUE(until([&] { return avatar->isLoadComplete(); }));
    EXPECT_TRUE(shows(*avatar, "eye", "costume_221_head_max_1", "head"));
}

TEST_F(AvatarModels, PlayEachMotionOnceAndStandAgain) {
    // Character 1 has the second rig and character 4 the first.
    for (int character : {1, 4}) {
        Ref<ZT_Avatar> avatar = dressed(character);
        for (int i = ZT_Avatar::JUMP; i < ZT_Avatar::MAX; ++i) {
            const auto motion = ZT_Avatar::E_ANIM(i);
            SCOPED_TRACE(ZT_Avatar::ANIM_NAME[i]);
            avatar->playAnim(motion);
            step();
            ASSERT_TRUE(avatar->isAnim(motion));
            // The wait must outlast the longest motion, or the model wouldn't be standing yet.
            wait(4.1);
            const bool isLast = motion == ZT_Avatar::QUEST_GOAL || motion == ZT_Avatar::FRIEND_ENCOUNTER;  // the board waits for their end
            EXPECT_TRUE(isLast ? avatar->isAnim(motion) && avatar->isAnimComplete() : avatar->isStand());
        }
    }
}

TEST_F(AvatarModels, GiveTheFaceBackWhenASpecialMotionIsInterrupted) {
    Ref<ZT_Avatar> avatar = dressed(1);
    Ref<Bundle> common = AssetBundleMng::getAssetBundle("common");
    // The special motion brings a clip for the body and one for the face; the face clip is what
    // gives "sign" a frame.
    avatar->playSpAnim("", common->load<Clip>("SP_March_Base"), common->load<Clip>("SP_March_Face"));
    wait(2);  // the placeholder would be over
    EXPECT_TRUE(avatar->isAnim(ZT_Avatar::SP));
    EXPECT_GE(partOf(*avatar, "sign")->frame(), 0);
    avatar->playAnim_fixed("JumpShort");
    wait(1);
    EXPECT_TRUE(avatar->isStand());
    // -1 means that no frame is shown. The new motion doesn't touch the face, so breaking off the
    // old one has to reset it.
    EXPECT_EQ(partOf(*avatar, "sign")->frame(), -1);
}

TEST_F(AvatarModels, AViewRecordGivesItsRowBack) {
    Ref<L_USER_AVATAR_ITEM> row = ZT_LocalData::loadFirst<L_USER_AVATAR_ITEM>({{"ID", avatarOf(1)->HAIR_ID}});
    const Text back = UserAvatar(*row).toUserAvatarItem()->toJson();
    // The view record doesn't carry USER_ID, so the row comes back with 0 there and equal in the
    // rest.
    row->USER_ID = 0;
    EXPECT_EQ(back, row->toJson());
}

class HomeAvatars : public Wardrobe {
protected:
    void SetUp() override {
        Wardrobe::SetUp();
        Object::make("3DWorld", Object::make("3D_Canvas"));
        room->setup();
    }
    // Walks the saved rows but asks the room for the numbers, so a row out of step shows up as a
    // wrong digit.
    Text order() const {
        Text text;
        for (auto& row : data.listL_UserAvatarHome) text += format("{0}{1} ", row->CHARACTER_NAME, room->getHomeId(row->CHARACTER_NAME));
        return text;
    }
    bool knows(const char* name, const char* motion) const {
        return std::ranges::any_of(room->getChara(name)->listAnim, [&](auto& row) { return row->MOTION_NAME == motion; });
    }
    Ref<ZT_HomeAvatar> room = make<ZT_HomeAvatar>();
};

TEST_F(HomeAvatars, KeepTheirRowsAndNumbersInStep) {
    room->setPos_All();  // nobody yet
    for (int character : {1, 2, 3, 4}) room->addChara(avatarOf(character), false);
    // Juv's place is closed up: Vyx moves from 2 to 1 and Nirel from 3 to 2.
    room->hide("Juv");
    EXPECT_EQ(order(), "Noza0 Vyx1 Nirel2 ");
    // Nobody has the number 9, so nothing changes.
    room->changeChara(9);
    EXPECT_EQ(order(), "Noza0 Vyx1 Nirel2 ");
    // The change concerns the first place. Vyx is in the room already, so he moves there and his
    // old place closes, leaving two; Sadia, who is new, then simply takes his place.
    room->changeChara(3);
    EXPECT_EQ(order(), "Vyx0 Nirel1 ");
    room->changeChara(6);
    EXPECT_EQ(order(), "Sadia0 Nirel1 ");
    EXPECT_EQ(ZT_LocalData::loadFirst<L_USER_AVATAR_HOME>()->CHARACTER_ID, 6);

    room->setPos_All();
    EXPECT_EQ(Object::find("3DWorld/Sadia")->position(), vec3(-1.1f, 0, 0));
    // The negative x turns the second figure round to mirror the first.
    EXPECT_EQ(Object::find("3DWorld/Nirel")->scale(), vec3(-0.46f, 0.46f, 0.01f));
    EXPECT_FALSE(isShown("3DWorld/Noza"));
}

TEST_F(HomeAvatars, PlayOnlyWhatSuitsTheirDress) {
    for (int character : {1, 2}) room->addChara(avatarOf(character), false);
    EXPECT_TRUE(knows("Noza", "SP_March") && knows("Noza", "Recovery") && knows("Juv", "SP_Dance"));
    EXPECT_FALSE(knows("Noza", "SP_Dance") || knows("Juv", "Recovery"));
    room->setPos_All();
    room->onShortTap(Object::find("Noza/Noza"));
    EXPECT_FALSE(room->getChara("Noza")->cAvatar->isStand());

    // The motions are gathered when a character is added, so the table is emptied before Vyx
    // comes. Without a motion the tap must leave him waiting.
    ZT_LocalData::emptyData<M_AVATAR_ANIMATION>();
    room->addChara(avatarOf(3), false);
    room->setPos_All();
    room->onShortTap(Object::find("Vyx/Vyx"));
    EXPECT_EQ(room->getChara("Vyx")->eState, ZT_HomeAvatar::WAIT);
}
}  // namespace
