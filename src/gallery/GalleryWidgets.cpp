/*
 * Fills the widget scene with made-up data. Waking opens the bundles and stores twelve cards;
 * starting then fills the pages, shows the one whose tab is chosen and lifts the loading cover.
 * The banner rows pass through the player's local tables, which are borrowed for a moment and put
 * back. The card list works on its own: its cells ask for an item number, which is mapped onto the
 * same twelve cards, so the card table must be filled before cells are drawn.
 */
#include "gallery/GalleryWidgets.h"

#include "cards/ZT_Card.h"
#include "cards/rewards/RewardDialog.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/System.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/Toggle.h"
#include "gallery/GalleryBundle.h"
#include "ui/footer/Banner.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/ZT_Batch.h"
#include "ui/widgets/ZT_MouseEvent.h"
#include "ui/widgets/ZT_ScrollMusic.h"
#include "ui/widgets/ZT_WexiColorEffect.h"

REGISTER(GalleryWidgets)
REGISTER(GalleryCardList)

namespace {
constexpr int cardCount = 12;
// Indexed by card id minus one, since the ids start at 1. When cardCount grows, add values here
// too: the language fills missing ones with 0 and doesn't complain.
constexpr int attributes[cardCount] = {4, 2, 5, 3, 1, 5, 1, 3, 4, 2, 3, 4};

/// What a server would have sent.
void fillTables() {
    for (const char* bundle : {"common", "card_s", "items", "banner"}) openGalleryBundle(bundle);
    // The attribute sprites come out of the "common" bundle, so it has to be opened first.
    GX_Sprite::add("ZT_SP_Attribute", AssetBundleMng::getAssetBundle("common")->loadAll<Sprite>("ZT_SP_Attribute"),
                   GX_Sprite::GAME);
    for (int id = 1; id <= cardCount; ++id) {
        auto card = make<M_CARD>();
        card->CARD_ID = id;
        card->ASSET_PATH = "card";
        card->ATTRIBUTE_TYPE = attributes[id - 1];
        ZT_GameData::getInstance().dicM_Card->set(toText(id), card);
    }
}

Ref<L_REWARD> reward(int kind, int id, int count, const char* unit, const char* name, const char* asset) {
    auto made = make<L_REWARD>();
    made->ITEM_TYPE_ID = kind;
    made->ITEM_ID = id;
    made->ITEM_COUNT = count;
    made->ITEM_UNIT = unit;
    made->ITEM_NAME = name;
    made->ASSET_PATH = "Items";
    made->ASSET_NAME = asset;
    // For a card the id must lie within 1 to cardCount, because it indexes the attributes. Other
    // kinds skip the lookup and may use ids of their own.
    if (kind == RewardDialog::card) made->CARD_ATTRIBUTE_TYPE = attributes[id - 1];
    return made;
}

/// The player's own table comes back afterwards.
template <class Row>
void fillRow(Object& carousel, Banner::eType type, int count, const char* pictures) {
    constexpr const char* subjects[] = {"Festival", "Raid", "Night"};
    // The banner takes its rows from the local table of this type, so the player's rows are held
    // here while the made-up ones stand in their place.
    const auto stored = ZT_LocalData::loadData<Row>();
    auto rows = make<ListOf<Row>>();
    for (int i = 0; i < count; ++i) {
        auto row = make<Row>();
        row->BANNER_ID = row->ORDER_NUM = i;
        // The two row types differ in one field. The check is made at compile time, so the branch
        // that names a field the type lacks is dropped.
        if constexpr (requires { row->EVENT_FLAG; })
            row->EVENT_FLAG = 3;
        else
            row->UPPER_DISPLAY_FLAG = 0;
        row->ASSET_PATH = "Banner";
        // The three subjects repeat: seven banners show Festival, Raid, Night, Festival, Raid,
        // Night, Festival.
        row->ASSET_NAME = Text(pictures) + subjects[i % 3];
        row->MOVE_TYPE = BannerParameterComponent::browser;
        row->MOVE_VALUE = "https://example.com/" + toText(i);
        rows->push_back(row);
    }
    ZT_LocalData::saveData(rows);
    Ref<Banner> banner = carousel.child("ScrollView")->get<Banner>();
    // The type is set before initBanner, which builds the banner while the made-up rows are still
    // stored.
    banner->SlideType = type;
    banner->initBanner();
    // If the former rows can't be saved, the table is removed, so that the made-up ones don't stay
    // on the device.
    if (!ZT_LocalData::saveData(stored)) ZT_LocalData::removeData<Row>();
}
}  // namespace

// --- the scene ---------------------------------------------------------------------------------------------------------------

void GalleryWidgets::wake() { fillTables(); }

// The cover is lifted last, when the pages are filled and the unchosen ones hidden.
void GalleryWidgets::start() {
    showNumbers();
    hearGestures();
    showBanners();
    showPage();
    ZT_Loading::startFadeIn();
}

void GalleryWidgets::showPage() {
    Ref<Toggle> chosen = child("Tabs")->get<ToggleGroup>()->chosen();
    // With no tab chosen the pages stay as they are. Otherwise a page is active exactly when its
    // name equals the tab's, so a new tab needs a page of the same name.
    if (!chosen) return;
    for (Object* page : child("Pages")->children()) page->setActive(page->name() == chosen->object().name());
}

void GalleryWidgets::showNumbers() {
    const Text atlas = "ZT_SP_CommonNum", folder = "Graphics/Common/Texture/";
    Ref<Object> page = child("Pages/Signs");
    // The value's type is left open because both whole numbers and a fraction are written. Each
    // place on the page needs a child named "Place" to hold the number.
    const auto write = [&](const char* place, const char* kind, auto value, const NumberLook& look) {
        ZT_Number::create("Number", page->child(place)->child("Place"), kind, atlas, folder, look)->setNum(value);
    };
    write("Score", "Num_Gold40", 1234567, {.bComma = true});
    write("Rate", "Num_Gold40", 98.5f, {.eAlignment = ZT_Number::R, .nDigitNum = 1});
    write("Turn", "Num_Gold40", 42, {.eAlignment = ZT_Number::L, .nDigitNum = 5, .ePack = ZT_Number::EQUALITY});
    // The text is both the end of the button's name and what the badge shows: "12" goes onto
    // Button12.
    for (const char* count : {"", "3", "12", "100"})
        ZT_Batch::create("Batch", page->child(Text("Button") + count), count)->object().setAnchoredPosition({34, 30});

    Ref<ZT_WexiColorEffect> effect = page->child("Damage")->get<ZT_WexiColorEffect>();
    effect->setGradationColor(Color::bytes(255, 246, 201), Color::bytes(255, 92, 60));
    page->child("Music")->get<ZT_ScrollMusic>()->SetText("♪ 星まつりの夜に／合唱団");
}

void GalleryWidgets::hearGestures() {
    Ref<ZT_MouseEvent> area = child("Pages/Signs/Area")->get<ZT_MouseEvent>();
    area->onShortTap = bind(this, [this](const Ref<Object>&) { say("タップ"); });
    area->onLongTap = bind(this, [this](const Ref<Object>&) { say("長おし"); });
    area->onSwipe = bind(this, [this](const Ref<Object>&, ZT_MouseEvent::E_DIR way) {
        // The direction's value is the index, so the texts must keep the order of E_DIR: up, down,
        // left, right.
        constexpr const char* ways[] = {"上へスワイプ", "下へスワイプ", "左へスワイプ", "右へスワイプ"};
        say(ways[way]);
    });
}

void GalleryWidgets::say(const Text& text) { child("Pages/Signs/Area/Text")->get<Label>()->setText(text); }

void GalleryWidgets::showBanners() {
    Ref<Object> page = child("Pages/Banners");
    // The count also names the row: seven banners go into Row7. The rows are filled one after
    // another, and each call puts the stored table back before the next borrows it.
    for (int count : {1, 2, 3, 7}) fillRow<M_QUEST_BANNER>(*page->child("Row" + toText(count)), Banner::Quest, count, "Quest_");
    fillRow<M_HOME_BANNER>(*page->child("Small5"), Banner::Home, 5, "Home_");
}

void GalleryWidgets::showRewards() {
    auto rewards = make<ListOf<L_REWARD>>();
    using enum RewardDialog::ItemId;
    // The two cards have ids 3 and 2, which the attribute table covers. The list is made anew at
    // each press, so dialogs don't share it.
    for (auto& each :
         {reward(card, 3, 1, "枚", "夜の魔法 ヴィクス", ""), reward(freeStone, 1, 50, "枚", "ノザコイン", "Nozacoin"),
          reward(goldPoint, 1, 120000, "", "ゴールド", "Coin"), reward(card, 2, 2, "枚", "波のりジュヴ", ""),
          reward(rankUpMaterial, 4, 12, "個", "まほうの糸", "Thread"), reward(yellPoint, 1, 300, "pt", "エールポイント", "Heart"),
          reward(costume, 7, 1, "着", "星くずのかんむり（とても長い名前の衣装）", "Crown"),
          reward(rankUpMaterial, 5, 3, "個", "なくなった品", "Lost")})
        rewards->push_back(each);
    Ref<Object> dialog = instantiate("Graphics/Gacha/Prefab/RewardDialog_L", &object());
    Ref<RewardDialog> script = dialog->get<RewardDialog>();
    script->InitScrollViewDialog(rewards);
    script->SetTitleLabel("ボーナスを受け取りました");
}

// --- the list ----------------------------------------------------------------------------------------------------------------

void GalleryCardList::OnPostSetupItems() {
    Ref<InfiniteScroll> list = get<InfiniteScroll>();
    list->onUpdateItem.add(bind(this, &GalleryCardList::OnUpdateItem));
    // Five cards stand in a row. Dividing by 5.f keeps the fraction for rounding up: 12 cards give
    // 2.4 and so 3 rows, where whole-number division would give 2 and cut off the last cards. The
    // 5000 cards need 1000 rows.
    object().setSizeDelta({object().sizeDelta().x, std::ceil(count / 5.f) * list->itemScaleY()});
}

void GalleryCardList::Init() {
    // Draws the cells that are already active, taking the item number from the cell's name; hence
    // the cells' names must carry it.
    for (Object* cell : object().children())
        if (cell->active()) OnUpdateItem(numberInName(cell->name()), cell);
}

void GalleryCardList::OnUpdateItem(int itemCount, const Ref<Object>& obj) {
    // Cells past the end are hidden. They may become visible again when they are reused for a
    // number below count.
    obj->setActive(itemCount < count);
    // Item numbers start at 0 and card ids at 1. Item 11 shows card 12, item 12 starts over with
    // card 1, and item 4999 shows card 8 under the label 5000.
    const int id = itemCount % cardCount + 1;
    obj->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, id);
    ZT_Master::createAttributeIcon(attributes[id - 1], "s", *obj, Align::upperLeft, vec2(0), 26);
    obj->child("Text")->get<Label>()->setText(toText(itemCount + 1));
}
