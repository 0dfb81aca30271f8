/*
 * Tries costumes on the models of the costume stage, commits them to the server and checks that
 * the saved tables, the rows in memory and the models agree afterwards. open() builds the stage
 * either with a slot for each of six characters or as a view of the leader alone, and counts its
 * results. Changes are first collected and shown, and reach the tables when a commit has been
 * answered. send() drives single requests without the stage and waits for each answer, so the
 * requests follow one another in a fixed order.
 */
#include "Wardrobe.h"
#include "avatar/costumes/ZT_AvatarIcon.h"
#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/costumes/ZT_AvatarMaterial.h"
#include "avatar/requests/AvatarRequests.h"
#include "avatar/stage/Avatar.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Replies.h"

namespace {
class CostumeStage : public Wardrobe {
protected:
    void open(bool hasSlots) {
        hold("uiparts");
        Object* world = Resources::load<Template>("Scenes/Home")->instantiateChild("3D_Canvas")->child("3DWorld_Costume");
        world->child("AvatarScrollView")->setActive(true);
        stage = Object::make("Page")->add<Avatar>();
        // These are set before the first step, so that the page already starts in the right mode.
        stage->isView = stage->isCreated = !hasSlots;
        stage->OnResult = {&listener, [this] { ++results; }};
        step();
        // The condition includes hasSlots, so the view mode loads no characters here.
        for (int character = 1; hasSlots && character <= 6; ++character) stage->_loadChara(character, false);
    }
    Ref<ZT_Avatar> model(int character) { return stage->userAvatar(character)->get<ZT_Avatar>(); }
    // Returns on an error as well, so a caller who needs success has to check for it.
    void answered() { ASSERT_TRUE(until([] { return !ZT_ApiMng::isConnect() || isErrorShown(); })); }
    template <class Api, class... Arguments>
    void send(const Arguments&... arguments) {
        // The requests take their callback last; an empty one will do, because the tests read the
        // tables instead.
        ZT_ApiMng::send(make<Api>(arguments..., ZT_ApiBase::OnSuccess()));
        answered();
    }

    Ref<Avatar> stage;
    int results = 0;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
};

TEST_F(CostumeStage, WorksOutWhatAChangeDoesToTheItems) {
    Ref<ZT_AvatarItem> items = Object::make("Page")->add<ZT_AvatarItem>();
    auto all = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>();
    const int broken = spare(9501)->ID;
    // A type that fits no slot, which the last case below tries to put on.
    all->find(&L_USER_AVATAR_ITEM::ID, broken)->AVATAR_ITEM_TYPE = -1;
    ZT_LocalData::saveData(all);
    const L_USER_AVATAR& noza = *data.listL_UserAvatar->front();
    const int hat = spare(211)->ID, tambourine = spare(9301)->ID;
    struct Case {
        std::vector<int> on, off;
        std::vector<std::pair<int, int>> changes;
        std::array<int, 5> slots;
    };
    // Slots are indexed by item type, so index 0 is unused, and status 2 means worn, 1 merely
    // owned. In the first case the hat pushes out the old head and slot 4 is emptied: three
    // changes. In the second the head is worn already, so nothing goes back to 1. In the third no
    // item can be put on and slot 3 is empty anyway, so nothing changes.
    for (const Case& it : {Case{{hat}, {4}, {{noza.HAIR_ID, 1}, {hat, 2}, {noza.RIGHT_ID, 1}}, {0, hat}},
                           {{noza.HAIR_ID, tambourine}, {}, {{noza.HAIR_ID, 2}, {tambourine, 2}}, {0, noza.HAIR_ID, 0, tambourine}},
                           {{spare(121)->ID, broken, 987654}, {3}, {}, {}}}) {
        std::vector<std::pair<int, int>> changes;
        for (auto& row : items->ChangeAvatarItems(userId, 1, it.on, it.off)) changes.push_back({row->ID, row->STATUS});
        EXPECT_EQ(changes, it.changes);
        EXPECT_EQ(items->costumeItemids, it.slots);
    }
    // A character without an avatar gives an empty list and not null.
    EXPECT_TRUE(items->ChangeAvatarItems(userId, 7, {hat}, {})->empty());
}

TEST_F(CostumeStage, TriesOnAndCommitsOnce) {
    open(true);
    // This row keeps its old values past the commit; its RIGHT_ID serves below to find the item
    // that was taken off.
    const Ref<L_USER_AVATAR> before = avatarOf(1);
    const Ref<L_USER_AVATAR_ITEM> olderHat = spare(411);
    master.avatarCharacterId = 1;
    stage->onAvatarAnimation(1);
    // The first call notes the change for the commit, the second dresses the model; both are
    // needed for what is seen and what is saved to agree.
    stage->ChangeAvatarItem(olderHat->ID, 1);
    stage->changeCostume(1, before->ID, olderHat, before->HAIR_ID, before->CLOTHE_ID, 0, before->RIGHT_ID);
    stage->SetOffAvatarItem(4);
    // Head 411 belongs to the first rig, so the whole model changes over, and the body 312 is now
    // taken from its bundle without the _1.
    EXPECT_EQ(model(1)->eVer, ZT_Avatar::E_VERSION::FIRST);
    EXPECT_FALSE(stage->userShadow(1));
    ASSERT_TRUE(until([&] { return model(1)->isLoadComplete(); }));
    EXPECT_TRUE(shows(*model(1), "BHair_All", "costume_411_head", "head"));
    EXPECT_TRUE(shows(*model(1), "ABoddy_Upper", "costume_312_body", "body"));

    stage->CommitAvatarItem(1);
    // The second commit has nothing left to send, hence one result and one request below.
    stage->CommitAvatarItem(1);
    answered();
    EXPECT_EQ(results, 1);
    EXPECT_EQ(asked, std::vector<std::string>{"//avatar/ChangeCostumeAPI.php"});
    EXPECT_EQ(avatarOf(1)->HAIR_ID, olderHat->ID);
    EXPECT_EQ(avatarOf(1)->RIGHT_ID, 0);
    EXPECT_EQ(ZT_LocalData::loadFirst<L_USER_AVATAR_ITEM>({{"ID", before->RIGHT_ID}})->STATUS, ZT_AvatarItem::AVATAR_ITEM_HAVE);

    // The models must go with the page; otherwise they would stay in the scene without an owner.
    stage->object().destroy();
    step();
    step();
    EXPECT_FALSE(Object::findActive<ZT_Avatar>());
}

TEST_F(CostumeStage, ChangesTheLeaderBehindTheCurtain) {
    open(false);
    bool isDone = false;
    const Avatar::Done done{&listener, [&] { isDone = true; }};
    stage->NowChanging(true, done);
    ASSERT_TRUE(until([&] { return isDone; }));
    // The same callback serves for opening the curtain, so the flag is cleared in between.
    isDone = false;
    EXPECT_TRUE(isShown("NowChanging/Curtain"));
    stage->ChangeAvatarChara(avatarOf(2)->ID, 2, false, true);
    stage->NowChanging(false, done);
    // The curtain may not report back within the same call, since the new model has still to load
    // behind it.
    EXPECT_FALSE(isDone);
    ASSERT_TRUE(until([&] { return isDone && model(1)->isLoadComplete(); }));
    EXPECT_FALSE(isShown("NowChanging"));
    // In view mode slot 1 holds the leader, whoever that is, so it now shows character 2.
    EXPECT_TRUE(shows(*model(1), "eye", "costume_221_head_max_1", "head"));

    stage->CommitAvatarChara(userId, avatarOf(2)->ID);
    ASSERT_TRUE(until([&] { return results == 1; }));
    // The old leader must lose the mark, or two avatars would be active.
    EXPECT_EQ(ZT_LocalData::loadOrEmpty<L_USER_AVATAR>({{"IS_ACTIVE", 1}})->size(), 1u);
    EXPECT_EQ(avatarOf(2)->IS_ACTIVE, 1);
    EXPECT_EQ(ZT_User::GetCharaId(), 2);
}

TEST_F(CostumeStage, RanksAndRecyclingReachAllTables) {
    const size_t entries = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_BOOK>()->size();
    const int hat = spare(111)->ID;
    // Two steps take the hat from rank 1 to 3. The book already has a row for 111, which is
    // updated, so the number of entries stays the same.
    for (int rank : {1, 2}) send<RankUpAvatarItemAPI>(hat, rank);
    EXPECT_EQ(data.dicL_UserAvatarItem->get(toText(hat))->RANK, 3);
    EXPECT_EQ(ZT_LocalData::loadOrEmpty<L_USER_AVATAR_BOOK>()->size(), entries);
    EXPECT_EQ(data.dicL_UserAvatarBook->get("111")->IS_MAX_RANK, 1);

    send<RecycleAvatarItemAPI>(std::vector{hat});
    EXPECT_EQ(master.nAvatarErrCode, 0);
    EXPECT_EQ(master.listU_AvatarItem->size(), 1u);
    // The row is looked for in the saved table, the dictionary and the list, since a copy left in
    // one of them would still be offered.
    EXPECT_FALSE(spare(111) || data.dicL_UserAvatarItem->has(toText(hat)) || data.listL_UserAvatarItem->find(&L_USER_AVATAR_ITEM::ID, hat));
    ZT_AvatarMaterial box;
    Ref<L_USER_AVATAR_MATERIAL> thread = box.RetAvatarMaterialRecordByObjName("MaterialButton41String");
    ASSERT_TRUE(thread);
    // The count is kept in a table of its own, tied to the material by the id of its row.
    EXPECT_EQ(ZT_LocalData::loadFirst<CNT_LIST>({{"ID", thread->ID}})->CNT, 3);
}

TEST_F(CostumeStage, TheServerAnswersEveryRequestAsTheClientWantsIt) {
    ListOf<U_AVATAR_ITEM> locks;
    U_AVATAR_ITEM& lock = *locks.emplace_back(make<U_AVATAR_ITEM>());
    lock.ID = spare(111)->ID, lock.FAVORITE = 1;
    const auto avatars = Avatar::ConvertUserAvatarData(*data.listL_UserAvatar);
    // The comma runs the calls from left to right, and each waits for its answer.
    send<ChangeUserAvatarItemAPI>(locks), send<SetUserAvatarItemAPI>(locks), send<GetUserAvatarItemAPI>();
    send<SetUserAvatarAPI>(*avatars), send<ChangeUserAvatarAPI>(*avatars), send<CreateUserAvatarAPI>(2);
    send<GetUserAvatarBookAPI>(), send<SetUserAvatarBookAPI>(ListOf<L_USER_AVATAR_BOOK>()), send<ChangeUserAvatarBookAPI>(ListOf<U_AVATAR_BOOK>());
    send<GetUserAvatarMaterialAPI>(), send<SetUserAvatarMaterialAPI>(ListOf<L_USER_AVATAR_MATERIAL>());
    send<ChangeUserAvatarMaterialAPI>(ListOf<U_AVATAR_MATERIAL>());
    send<RequireRankUpMaterialListAPI>(lock.ID, 111, 1), send<ExpandCostumeBoxAPI>(1, ZT_User::Status()->COSTUME_MAX, 0);
    send<GetMasterAvatarCharacterRankUpAPI>(), send<SetUserAvatarCharacterRankUpAPI>(6, std::vector{99});
    EXPECT_FALSE(isErrorShown()) << asked.back();
    EXPECT_EQ(spare(111)->FAVORITE, 1);
    // Character 2 has an avatar already, so asking to create one adds no seventh row.
    EXPECT_EQ(ZT_LocalData::loadOrEmpty<L_USER_AVATAR>()->size(), 6u);
    EXPECT_EQ(ZT_LocalData::loadOrEmpty<L_USER_AVATAR_MATERIAL>()->size(), 20u);
    EXPECT_EQ(master.nNextRank, 2);
}

TEST_F(CostumeStage, ABadReplyChangesNothingAndCanBeAskedForAgain) {
    // The avatar table is good and would change HAIR_ID to 5. What follows it is broken in one way
    // per round, which shows that nothing is written before the whole reply has been read.
    const Text begin = R"({"RESULT":{"CODE":200},"L_USER_AVATAR":{"0":{"CHARACTER_ID":1,"HAIR_ID":5,"ID":)" + toText(avatarOf(1)->ID) + "}},";
    const int hair = avatarOf(1)->HAIR_ID;
    open(true);
    stage->CommitAvatarItem(1);
    for (const char* rest : {R"("U_DECK_STATUS":null,"IS_OVER_COST":0})", R"("L_USER_AVATAR_ITEM":7,"U_DECK_STATUS":null,"IS_OVER_COST":0})",
                             R"("L_USER_AVATAR_ITEM":null,"U_DECK_STATUS":{"0":{"DECK_ID":"x"}},"IS_OVER_COST":0})",
                             R"("L_USER_AVATAR_ITEM":null,"U_DECK_STATUS":null,"IS_OVER_COST":"no"})"}) {
        // The new reply must be in place before the button sends the request again. In the first
        // round there is no error yet, as the commit above is still waiting for its answer.
        forgedReply = begin + rest;
        if (isErrorShown()) ASSERT_TRUE(answerError("Right"));
        ASSERT_TRUE(until(isErrorShown)) << rest;
        EXPECT_EQ(avatarOf(1)->HAIR_ID, hair) << rest;
    }
    // The number as a text is accepted, unlike "no", so this repetition succeeds.
    forgedReply = begin + R"("L_USER_AVATAR_ITEM":null,"U_DECK_STATUS":null,"IS_OVER_COST":"0"})";
    ASSERT_TRUE(answerError("Right"));
    // An error ends the waiting too; the next line then tells the two apart.
    ASSERT_TRUE(until([&] { return results == 1 || isErrorShown(); }));
    EXPECT_EQ(results, 1);
    EXPECT_EQ(avatarOf(1)->HAIR_ID, 5);
}

TEST_F(CostumeStage, AReusedCellShowsOnlyItsLatestIcon) {
    Ref<ZT_AvatarIcon> icon = Object::make("Cell", canvas)->add<ZT_AvatarIcon>();
    Ref<Image> image = icon->get<Image>();
    step();
    icon->setup("211", "211_Icon", SceneNames::AvatarBox);
    EXPECT_TRUE(icon->child("Loading"));
    // The cell is given a second icon while the first is still loading; the late arrival of 211
    // must not replace 311.
    icon->setup("311", "311_Max_Icon", SceneNames::AvatarBox);
    ASSERT_TRUE(until([&] { return icon->getState() == ZT_AvatarIcon::DRAW; }));
    EXPECT_EQ(image->sprite()->name(), "311_Max_Icon");
    EXPECT_FALSE(icon->child("Loading"));

    for (auto [key, scene] : {std::pair{"987654", SceneNames::AvatarBox}, {"987654", SceneNames::AvatarBook}, {"111_Icon", SceneNames::Gacha}}) {
        icon->setup(key, "unlisted", scene);
        // No frame passes after setup(), so an unknown key has to be settled at once: the cell
        // counts as drawn and its image is off, without the picture of the costume before.
        EXPECT_TRUE(icon->getState() == ZT_AvatarIcon::DRAW && !image->enabled()) << key;
    }

    hold("uiparts");
    Object::make("Character", &icon->object());
    // The second argument is the id of a user's row and not of an item. The left item of avatar 2
    // gives 2 and Juv's icon, the spare one gives 0.
    EXPECT_EQ(icon->SetCharacterIcon(3, avatarOf(2)->LEFT_ID), 2);
    EXPECT_EQ(icon->child("Character")->get<Image>()->sprite()->name(), "icon_juv");
    EXPECT_EQ(icon->SetCharacterIcon(3, spare(9301)->ID), 0);
}
}  // namespace
