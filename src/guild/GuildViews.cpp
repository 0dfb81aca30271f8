/*
 * Fills the templates of the guild pages from guild and member records. Each function takes the
 * root of a template, looks its children up by path and writes texts, pictures and visibility into
 * them. Texts and plain parts go through `write` and `showPart`, which pass over a child that the
 * template lacks, so one function can serve differently built templates. Children that are
 * dereferenced directly, such as a tab's "Text", have to be there. Pictures of the guilds' atlas
 * come through `GuildSkin::sprite`, emblems from a bundle that the icon's record names.
 */
#include "guild/GuildViews.h"

#include <algorithm>

#include "cards/ZT_Card.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_User.h"
#include "data/records/Cards.h"
#include "engine/assets/Template.h"
#include "engine/base/DateTime.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/InputField.h"
#include "ui/widgets/ZT_Batch.h"

REGISTER(GuildSkin)

namespace {
/// Empty for a number that the client does not know.
Text labelAt(std::span<const char* const> labels, int index) {
    // The signed size lets a negative index fail the first test and one past the end the second:
    // of three labels, index 3 gives an empty text.
    return index >= 0 && index < std::ssize(labels) ? labels[index] : "";
}

void showPart(const Object& root, std::string_view path, bool isShown) {
    if (const Ref<Object> part = root.child(path)) part->setActive(isShown);
}

// The picture must exist and have an `Image`. It is hidden when the icon has no record or its
// sprite does not load, so a view that is filled again does not keep the emblem of the guild
// before.
void showEmblem(const Ref<Object>& picture, int iconId) {
    const Ref<M_GUILD_ICON> icon = gameData().dicM_GuildIcon->get(toText(iconId));
    const Ref<Sprite> sprite = icon ? AssetBundleMng::load<Sprite>(icon->ASSET_PATH, icon->ASSET_NAME) : nullptr;
    picture->get<Image>()->setSprite(sprite);
    picture->setActive(bool(sprite));
}
}  // namespace

Ref<Sprite> GuildSkin::sprite(const Text& name) {
    constexpr char atlas[] = "ZT_SP_Guild";
    // The atlas is registered by the first call that finds the bundle. Without the bundle nothing
    // is added, and a later call tries again.
    if (const Ref<Bundle> bundle = AssetBundleMng::getAssetBundle("guild"); bundle && !GX_Sprite::isLoadSprite(atlas))
        GX_Sprite::add(atlas, bundle->loadAll<Sprite>(atlas), GX_Sprite::GAME);
    // Callers give the name without its ending: "bg_blue" is looked up as "bg_blue.png".
    return GX_Sprite::getSprite(atlas, name + ".png");
}

void GuildSkin::wake() {
    // The field is read at this moment, so a later change of `skin` does not reach the image by
    // itself.
    object().get<Image>()->setSprite(sprite(skin));
}

namespace GuildViews {
void write(const Object& root, std::string_view path, const Text& text) {
    if (const Ref<Object> part = root.child(path)) part->get<Label>()->setText(text);
}

Text dateText(std::string_view date, std::string_view pattern) {
    const auto moment = DateTime::parse(date);
    return moment ? moment->text(pattern) : Text("");
}

Text cutInput(const Ref<Object>& field, const Text& text, int longest) {
    const Ref<InputField> input = field->get<InputField>();
    // The limit comes before the text so that it already holds for this one. The caller gets back
    // what the field has kept, which may be shorter than what was typed.
    input->limit = longest;
    input->setText(text);
    return input->text();
}

void showTab(const Object& tab, const Text& caption, bool isOn) {
    showPart(tab, "On", isOn);
    const Ref<Image> picture = tab.child("Text")->get<Image>();
    // A caption "btn_text_member" is shown as it is while the tab is on and as
    // "btn_text_member_out" while it is off. The native size is set after each change because the
    // two pictures need not be equally large.
    picture->setSprite(GuildSkin::sprite(isOn ? caption : Text(caption + "_out")));
    picture->setNativeSize();
}

// Can be called again on the same button: a badge that is already there is returned as it is,
// whatever the size asked for now, and an unwanted one is destroyed. The result is empty when no
// badge is wanted.
Ref<Object> showBadge(Object& button, bool isWanted, float size) {
    Ref<Object> badge = button.child("Batch");
    if (badge && !isWanted) badge->destroy();
    if (!isWanted) return {};
    if (badge) return badge;
    badge = &ZT_Batch::create("Batch", &button, "")->object();
    // Anchors and pivot share the upper right corner, so the scale below shrinks the badge towards
    // that corner. At half scale the default size of 64 covers 32 units.
    badge->setRect({.anchorMin = vec2(1), .anchorMax = vec2(1), .pivot = vec2(1), .sizeDelta = vec2(size)});
    badge->setScale({0.5f, 0.5f, 1});
    return badge;
}

void showSummary(const Object& row, const L_GUILD& guild) {
    using namespace ZT_GuildDef;
    write(row, "Name", guild.NAME);
    write(row, "Field_StatusMember/Text", ZT_CommonText::Get(LABEL_MEMBER_COUNT, guild.MEMBER, LENGTH_MEMBER_MAX));
    write(row, "Field_StatusPolicy/Text", labelAt(LABEL_POLICY, guild.POLICY));
    write(row, "Field_StatusSubscription/Text", labelAt(LABEL_SUBSCRIPTION, guild.SUBSCRIPTION));
    // Unlike the texts above, the emblem's child is required, since `showEmblem` dereferences it.
    showEmblem(row.child("Field_StatusEmblem/Emblem"), guild.ICON_ID);
}

void showStatus(const Object& page, const L_GUILD& guild, const Ref<ListOf<L_GUILD_MEMBER>>& members) {
    using namespace ZT_GuildDef;
    const Object& status = *page.child("Content/Field_Status");
    // The status field uses the same child names as a row of a guild list, so the summary is
    // shared and just the rest is written here.
    showSummary(status, guild);
    write(status, "Label_Name", guild.NAME);
    write(status, "Label_Id", ZT_CommonText::Get(LABEL_GUILD_ID, ZT_User::ConvertDispUserID(guild.ID)));
    write(status, "Field_StatusEmblem/Label_Rank", ZT_CommonText::Get(LABEL_GUILD_RANKING, guild.RANK));
    // A rank below 1 counts as none: its label is filled but hidden.
    showPart(status, "Field_StatusEmblem/Label_Rank", guild.RANK >= 1);
    // The leader's name comes from the member list, not from the guild. Without a list or a leader
    // in it, the text stays as it was.
    if (const auto leader = members ? members->find(&L_GUILD_MEMBER::POSITION, int(E_POSITION::LERDER)) : nullptr)
        write(status, "Field_StatusLeader/Text", leader->USER_NAME);
    write(page, "Content/Field_Comment/Comment/Text", guild.COMMENT);
}

Ref<L_GUILD> asListed(const U_GUILD& own) {
    // The player's own guild has another record type than the listed ones. The way through JSON
    // makes a separate `L_GUILD` of it, so `showStatus` can serve both, and changes to the result
    // do not reach the original.
    return ZT_Master::convartClass_fromDic<L_GUILD>(Json::parse(own.toJson()).root());
}

Members sorted(const Ref<ListOf<L_GUILD_MEMBER>>& all, ZT_GuildDef::E_SUBSCRIPTION_STATE state, int sortType) {
    using enum ZT_GuildDef::E_MEMBER_SORT;
    Members rows;
    for (auto& member : all)
        if (member->SUBSCRIBE_STATE == int(state)) rows.push_back(member);
    const auto order = ZT_GuildDef::E_MEMBER_SORT(sortType);
    // Descending orders negate the key instead of reversing the rows: powers 300 and 500 become
    // -300 and -500, which puts 500 first. As the sort is stable, members of equal power keep
    // their order from the list in either direction. A sort type that is none of the tested ones
    // sorts by rising ID.
    std::ranges::stable_sort(rows, {}, [order](auto& member) {
        const int64_t key = order == TOTAL_ASCENDING || order == TOTAL_DESCENDING ? member->FIGHTING_POWER : member->ID;
        return order == MEMBER_DESCENDING || order == TOTAL_DESCENDING ? -key : key;
    });
    return rows;
}

void showSortType(const Object& memberFrame, int sortType) {
    write(memberFrame, "Button_MemberSort/Text", labelAt(ZT_GuildDef::LAVEL_MEMBER_SORT, sortType));
}

Ref<Object> addMemberRow(const char* templateName, Object& list, const L_GUILD_MEMBER& member) {
    const Ref<Object> row = instantiate(Text(PREFAB_PATH) + templateName, &list);
    // The new row is already counted among the children, hence the 1 less: the first row of an
    // empty list is "Unit_GuildUser_0".
    row->setName(format("Unit_GuildUser_{0}", list.childCount() - 1));
    write(*row, "Field_UserClass/Text", member.USER_CLASS);
    showPart(*row, "Field_UserClass/Frame", !member.USER_CLASS.empty());
    write(*row, "Name", member.USER_NAME);
    write(*row, "Lv", ZT_CommonText::Get(ZT_GuildDef::LABEL_GUILD_USER_LV, member.LV));
    write(*row, "Field_StatusPower/Text", toText(member.FIGHTING_POWER));
    // Line breaks become spaces so that the comment runs on as one paragraph in the row.
    write(*row, "Field_StatusComment/Text", replaceAll(member.COMMENT, "\n", " "));
    showPart(*row, "Image_Leader", member.POSITION == int(ZT_GuildDef::E_POSITION::LERDER));
    showLeaderCard(row->child("CardUnit"), member.LEADER_CARD_ID, member.CARD_ATTRIBUTE_TYPE);
    return row;
}

void showLeaderCard(const Ref<Object>& cell, int cardId, int attribute) {
    const Ref<M_CARD> card = gameData().dicM_Card->get(toText(cardId));
    // An unknown card leaves the cell as the template has it, without an attribute icon. The cell
    // is not touched before this point.
    if (!card) return;
    // The card's asset name is read as a number; a name that is none gives 0.
    cell->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, readInt(card->ASSET_NAME).value_or(0));
    ZT_Master::createAttributeIcon(attribute, "s", *cell, Align::upperLeft, {0, 0}, 26);
}
}  // namespace GuildViews
