/*
 * Checks how drawn cards, presents and chests are revealed, above all that skipping or tapping at
 * any moment ends in the same state as waiting. drawCards fills the lists that the show reads, a
 * test then instantiates the page and steps through its frames, and expectAllInPlace checks the
 * end state. The lists are shared, and the show empties the drawn cards, so they are filled again
 * before each run. The rules for weights and buttons are checked without a page.
 */
#include <set>

#include "../cards/CardBox.h"
#include "data/records/Replies.h"
#include "gacha/box/BoxGachaDetail.h"
#include "gacha/box/BoxGachaRequests.h"
#include "gacha/show/Gacha.h"
#include "gacha/show/GachaResult.h"
#include "gacha/show/ZT_GachaAnimEvent.h"

namespace {
/// No picture's bundle is in the list here.
class Reveal : public CardBox {
protected:
    void drawCards(const std::vector<int>& rarities, const std::vector<int>& newOnes = {}) {
        master().lCard2 = make<ListOf<L_CARD>>();
        for (int rare : rarities) {
            L_CARD& card = *master().lCard2->emplace_back(make<L_CARD>());
            // The ID is the index in the list, so CARD_ID runs from 101 in the order of drawing.
            // newOnes refers to these indexes.
            card.ID = int(master().lCard2->size()) - 1, card.CARD_ID = 101 + card.ID, card.RARE = rare;
            card.ASSET_NAME = toText(card.CARD_ID), card.CARD_NAME = "カード" + card.ASSET_NAME;
        }
        // Stored as well as held in memory, as after a real draw.
        ZT_LocalData::saveData(master().lCard2);
        data.listIdList = make<ListOf<ID_LIST>>();
        for (int id : newOnes) data.listIdList->emplace_back(make<ID_LIST>())->ID = id;
    }
    static ZT_GameMaster& master() { return ZT_GameMaster::getInstance(); }
    static Ref<Object> card(int number) { return Object::find("CardThumbnail" + toText(number)); }
    static void click(const Ref<Object>& button) { button->get<Button>()->click(); }
    bool reaches(std::string_view path) {
        // Counts frames, not seconds, and gives up at the limit, so a reveal that hangs fails the
        // test instead of blocking it.
        for (int frames = 0; frames < 100000 && !isShown(path); ++frames) step();
        return isShown(path);
    }
    void expectAllInPlace(int count) {
        ASSERT_TRUE(reaches("GachaResultBackGround/OkButton"));
        wait(0.6);
        for (int i = 0; i < count; ++i) {
            EXPECT_LT(glm::distance(card(i)->position(), GachaResult::slot(i)), 0.01f) << i;
            EXPECT_EQ(vec2(card(i)->scale()), vec2(1)) << i;
        }
        // What the animations made or lit on the way must not outlast them.
        for (const char* name : {"Effect_ItemGet", "PopedDummyCard", "rarelityEffect", "NewCardCaption", "AnimationSkipButton"})
            EXPECT_FALSE(isShown(name)) << name;
        EXPECT_TRUE(Object::findTagged("Clef").empty());
        click(card(count - 1));
        ASSERT_TRUE(isShown("CardDetailCluster"));
        // The last of count cards has the index count - 1 and so the CARD_ID 100 + count. This
        // shows that the tap opened the right card.
        EXPECT_EQ(Object::find("CardName")->get<Label>()->text(), "カード" + toText(100 + count));
    }
};

TEST(GachaShow, TheFirstWeightHasOneChanceLess) {
    // {1, 1} gives only index 1 and {0, 1, 1} only index 2: the chance that is missing comes off
    // the first weight above 0. If all weights are 0, the last index is chosen.
    const std::vector<std::pair<std::vector<int>, std::set<int>>> cases{
        {{1, 1}, {1}}, {{5, 0}, {0}}, {{0, 5}, {1}}, {{0, 0}, {1}}, {{2, 1, 1}, {0, 1, 2}}, {{0, 1, 1}, {2}}};
    for (auto& [weights, possible] : cases) {
        std::set<int> chosen;
        // 200 tries make it practically certain that every possible index turns up.
        for (int i = 0; i < 200; ++i) chosen.insert(Gacha::Choose(weights));
        EXPECT_EQ(chosen, possible) << testing::PrintToString(weights);
    }
}

TEST_F(Reveal, TheShowLightsACometForEachCardAndEndsByItself) {
    // Rarities 1 and 2 light N, 3 and 4 R, 5 and 6 SR, 7 and 8 SSR. Of 0, 4 and 9 only two light a
    // comet.
    const std::vector<std::pair<std::vector<int>, Text>> cases{
        {{8}, "SSR"}, {{0, 4, 9}, "R R"}, {{1, 3, 5, 7, 2, 4, 6, 8, 1, 1, 3}, "N R SR SSR N R SR SSR N N R"}};
    for (auto& [rarities, comets] : cases) {
        drawCards(rarities);
        instantiate("Graphics/Home/Prefab/Gacha");
        wait(0.5);
        std::vector<Text> lit;
        // Each comet holds one child for each kind, and the name of the active one is taken.
        for (Object* comet : Object::find("Comet_Gold")->children())
            for (Object* kind : comet->children())
                if (kind->active()) lit.push_back(kind->name());
        EXPECT_EQ(join(lit, " "), comets);
        expectAllInPlace(int(rarities.size()));
        EXPECT_FALSE(isShown("Gacha"));
        EXPECT_TRUE(master().lCard2->empty());
        // The mark belongs to draws of eleven and is looked for even while hidden.
        EXPECT_EQ(bool(Object::findEvenHidden("PlusMark")), rarities.size() == 11);
        // The result page stays after the show and would be found instead of the next one.
        Object::find("GachaResult")->destroy();
    }
}

/// While a new card is presented there is no skip button, and a tap on any card is the way on.
TEST_F(Reveal, ASkipOrTapInAnyFrameLeavesEveryCardInItsPlace) {
    // Each round goes one frame further into the reveal before it skips, and the first failure
    // ends the loop.
    for (int frames = 0; frames < 110 && !HasFailure(); ++frames) {
        SCOPED_TRACE(frames);
        drawCards({5, 8, 1}, {1});
        const Ref<Object> page = instantiate(GachaResult::templatePath, Object::find("UI_Canvas"));
        for (int i = 0; i <= frames; ++i) step();
        while (!isShown("AnimationSkipButton")) click(card(0)), step();
        click(Object::find("AnimationSkipButton"));
        expectAllInPlace(3);
        page->destroy();
    }
}

TEST_F(Reveal, ANewCardWaitsForItsTapEvenWithoutAPicture) {
    drawCards({1, 7}, {0, 1});
    instantiate(GachaResult::templatePath, Object::find("UI_Canvas"));
    for (int i : {0, 1}) {
        ASSERT_TRUE(reaches("PopedDummyCard"));
        // Three seconds without a tap: the card must still stand at four times its size.
        wait(3);
        EXPECT_NEAR(card(i)->scale().x, 4, 0.01);
        EXPECT_TRUE(card(i)->get<Image>()->enabled()) << "or it could not be tapped";
        // Of the two cards only the one of rarity 7 gets the effect.
        EXPECT_EQ(isShown("rarelityEffect"), i == 1);
        click(card(i));
    }
    expectAllInPlace(2);
}

TEST_F(Reveal, PresentsAreWrappedByRarityAndLeaveTheList) {
    master().listMusicVoltageReward = make<ListOf<L_MUSIC_VOLTAGE_REWARD>>();
    for (int rare : {3, 8, 0, 1, 7, 2}) {
        master().listMusicVoltageReward->emplace_back(make<L_MUSIC_VOLTAGE_REWARD>())->ITEM_ID = rare;
        const auto kind = make<M_CARD>();
        kind->RARE = rare;
        // Rarity 0 gets no entry, so one reward names a card that the table lacks.
        if (rare) data.dicM_Card->set(toText(rare), kind);
    }
    master().nIsVoltageCount = 5;
    const Ref<Object> scene = Template::read(R"(<object component="ZT_GachaAnimEvent"><object name="Get_Animation"><object name="present">
        <object name="{n:00}" repeat="1..4"><object name="present_0" active="false"/><object name="present_1" active="false"/></object>
        </object></object></object>)", Resources::source(), "Scene")->instantiate();
    // Called twice, since a repeated call must not use up further rewards.
    for (int i = 0; i < 2; ++i) scene->get<ZT_GachaAnimEvent>()->SetPresentCount();
    Text shown;
    for (Object* slot : scene->child("Get_Animation/present")->children())
        for (Object* present : slot->children())
            if (present->active()) shown += present->name().back();
    // One digit for each active present, taken from the end of its name.
    EXPECT_EQ(shown, "0111");
    // Five of six rewards are gone, as many as nIsVoltageCount says, although there are only four
    // slots. The sixth stays for later.
    ASSERT_EQ(master().listMusicVoltageReward->size(), 1u);
    EXPECT_EQ(master().listMusicVoltageReward->front()->ITEM_ID, 2);
}

TEST_F(Reveal, ASkipInAnyFrameOpensEveryChest) {
    drawCards({5}, {1});  // the second chest is a special one
    data.dicL_Card->set("0", master().lCard2->front());
    const auto prizes = make<ListOf<ITEM_ID_LIST>>();
    for (int type : {101, 201, 810}) prizes->emplace_back(make<ITEM_ID_LIST>())->ITEM_TYPE = type;
    // The second prize points to the card with ID 0, which was entered under "0" above, so it can
    // be opened as a card.
    prizes->at(1)->ITEM_ID = 0;
    ZT_LocalData::saveData(prizes);
    // Skips one frame later in each round until the button has gone by itself, so the loop finds
    // the length of the animation on its own. The last round checks the end without a skip.
    for (int frames = 1, isOver = false; !isOver && !HasFailure(); ++frames) {
        SCOPED_TRACE(frames);
        const Ref<Object> page = instantiate("Graphics/Gacha/Prefab/BoxGachaResult", Object::find("UI_Canvas"));
        for (int i = 0; i < frames; ++i) step();
        isOver = !isShown("AnimationSkipButton");
        if (!isOver) click(Object::find("AnimationSkipButton"));
        wait(1.1);
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(vec2(Object::find("ItemThumbnail" + toText(i))->scale()), vec2(1)) << i;
            EXPECT_FALSE(Object::find("EggThumbnail" + toText(i))->get<Image>()->enabled()) << i;
        }
        EXPECT_TRUE(isShown("GachaResultBackGround/OkButton"));
        EXPECT_FALSE(isShown("Effect_ItemGet"));
        // The order matters: the details opened by item 1 would still be showing if item 0 were
        // tapped after it.
        for (int i : {0, 1}) {
            click(Object::find("ItemThumbnail" + toText(i)));
            EXPECT_EQ(isShown("CardDetailCluster"), i == 1) << "only a card has details";
        }
        page->destroy();
    }
}

TEST(BoxPage, ButtonsFollowTicketsAndWhatIsLeft) {
    struct Case {
        int tickets, price, left;
        bool hasNext;
        BoxGachaDetail::Buttons buttons;
    };
    // The number offered is the least of what the tickets pay for, what is left and 100: 9 tickets
    // at a price of 2 give 4. A price of 0 gives 0 instead of a division. With nothing left both
    // buttons stay on only if another box follows, and when the second button is off the number is
    // 100.
    for (const Case& it : {Case{0, 1, 50, true, {false, false, 100}}, {1, 1, 50, true, {true, false, 100}}, {7, 1, 5, false, {true, true, 5}},
                           {250, 1, 180, true, {true, true, 100}}, {9, 2, 50, true, {true, true, 4}}, {9, 0, 50, true, {true, true, 0}},
                           {9, 1, 0, false, {false, false, 100}}, {9, 1, 0, true, {true, true, 0}}})
        EXPECT_EQ(BoxGachaDetail::buttonsFor(it.tickets, it.price, it.left, it.hasNext), it.buttons) << it.tickets << " " << it.price << " " << it.left;
}

TEST_F(Reveal, ABoxDrawWithoutTablesAddsNothingAndShowsNoOldPrizes) {
    struct Draw : ExecBoxGachaAPI {
        // Feeds the reply in directly, so no request is sent.
        explicit Draw(const char* reply) : ExecBoxGachaAPI(1, 1, 1, {}) { onReply(Json::parse(reply).root()); }
    };
    drawCards({1});
    // A good reply comes first, so that there are prizes and a card that the later replies could
    // wrongly leave standing.
    make<Draw>(R"({"ERR_CODE":0,"L_CARD":{"0":{"ID":9,"CARD_ID":110}},"ITEM_ID_LIST":{"0":{"ITEM_ID":9}},"ID_LIST":{"0":{"ID":0}}})");
    EXPECT_EQ(ZT_LocalData::loadData<ITEM_ID_LIST>()->size(), 1u);
    EXPECT_EQ(master().lCard->size(), 1u);
    for (const char* reply : {R"({"ERR_CODE":503,"L_CARD":null,"ITEM_ID_LIST":null,"ID_LIST":null})", R"({"L_CARD":[],"ITEM_ID_LIST":[]})", "{}"}) {
        make<Draw>(reply);
        // The card from drawCards and the one with ID 9: a failed draw takes away nothing that is
        // owned.
        EXPECT_EQ(ZT_LocalData::loadData<L_CARD>()->size(), 2u) << reply;
        EXPECT_TRUE(ZT_LocalData::loadData<ITEM_ID_LIST>()->empty()) << reply;
        EXPECT_TRUE(master().lCard->empty()) << reply;
        // The later replies carry no ERR_CODE, so the 503 of the first one remains.
        EXPECT_EQ(ZT_Config::getInstance().ERR_CODE, 503) << reply;
    }
}
}  // namespace
