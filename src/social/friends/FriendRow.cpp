/*
 * Fills a row template with the data of another player. create() makes the row and puts the
 * player's id into its name, from which idOf() reads it back; fill() writes the texts and the
 * leader card, and markSupporter() adds the marks for a supporter. The helpers look up each part
 * by name and pass over what a template lacks, so one fill() serves rows of different make.
 */
#include "social/friends/FriendRow.h"

#include "cards/CardScreens.h"
#include "cards/ZT_Card.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "engine/assets/Template.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "social/friends/ZT_Friend.h"
#include "ui/widgets/UiParts.h"

REGISTER(FriendListComponent)

namespace {
// With `below`, the label is sought on that child of the named part: "ATT" and "Value" lead to the
// number inside the ATT block.
void writeInRow(const Object& row, std::string_view name, const Text& text, std::string_view below = "") {
    Ref<Object> part = CardScreens::part(row, name);
    if (part && !below.empty()) part = part->child(below);
    if (const Ref<Label> label = part ? part->get<Label>() : Ref<Label>()) label->setText(text);
}

void showInRow(const Object& row, std::string_view name, bool shown) {
    if (const Ref<Object> part = CardScreens::part(row, name)) part->setActive(shown);
}

Ref<M_CARD> leaderCardOf(const L_FRIEND& other) { return gameData().dicM_Card->get(toText(other.LEADER_CARD_ID)); }

void showLeader(const Object& row, const L_FRIEND& other) {
    const Ref<Object> cell = CardScreens::part(row, "CardSprite");
    const Ref<M_CARD> card = leaderCardOf(other);
    // An unknown LEADER_CARD_ID ends here too, and the cell keeps the look of its template.
    if (!cell || !card) return;
    cell->getOrAdd<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, readInt(card->ASSET_NAME).value_or(0));
    ZT_Master::createAttributeIcon(other.CARD_ATTRIBUTE_TYPE, "s", *cell, Align::upperLeft, {0, 0}, 26);
    // The level is measured against the card's last limit break: with a maximum of 80, level 80
    // gives "Lv:MAX" and 79 gives "Lv:79".
    writeInRow(row, "CardSprite", other.CARD_LV == card->LIMIT_BREAK_MAX_LV ? Text("Lv:MAX") : format("Lv:{0}", other.CARD_LV), "Text");
}

// "\r" goes first, so that "A\r\nB" becomes "A B" with a single space.
Text onOneLine(std::string_view text) { return replaceAll(replaceAll(text, "\r", ""), "\n", " "); }
}  // namespace

Ref<Object> FriendRow::create(std::string_view path, Object& list, const L_FRIEND& other) {
    const Ref<Object> row = instantiate(path, &list);
    // The part before '#' has to stay the plain id, as idOf() cuts there; "1234#1" gives 1234. A
    // name without a readable number gives 0.
    if (row) row->setName(format("{0}#{1}", other.USER_ID, other.STATE_ID));
    return row;
}

int FriendRow::idOf(std::string_view rowName) { return readInt(rowName.substr(0, rowName.find('#'))).value_or(0); }

void FriendRow::fill(const Object& row, const L_FRIEND& other) {
    using ZT_CommonText::Get;
    showLeader(row, other);
    UiParts::showFace(CardScreens::part(row, "AvatarSprite"), other.TYPE);
    writeInRow(row, "FriendNameText", onOneLine(other.FRIEND_NAME));
    writeInRow(row, "UserClass", other.USER_CLASS);
    showInRow(row, "UserClass", !other.USER_CLASS.empty());
    // Templates name this label in one of two ways; the name that is absent is skipped.
    for (const char* name : {"LevelText", "FriendLevelText"}) writeInRow(row, name, Get("LevelHead") + toText(other.LV));
    const Text access = ZT_Friend::CalDate(other.LAST_ACCESS_DATE);
    writeInRow(row, "LastLoginText", Get("LastAccess", access));
    writeInRow(row, "LastLoginShortText", access);
    writeInRow(row, "YellText", Get("YellPt", yellPoints(other)));
    // The first entry spells out std::tuple to fix the type of the list, and the entries in bare
    // braces are converted to it.
    for (auto [name, caption, value] : {std::tuple{"ATT", "Attack", other.ATT}, {"DEF", "Defense", other.DEF}, {"HP", "HP", other.HP}}) {
        writeInRow(row, name, Get(caption), "Text");
        writeInRow(row, name, toText(value), "Value");
    }
    writeInRow(row, "UserComment", shortComment(other.COMMENT), "Text");
}

std::vector<Ref<ClipPlayer>> FriendRow::markSupporter(const Object& row, const L_FRIEND& other) {
    showInRow(row, "FriendMarkSprite", other.STATE_ID == FriendState::Friend);
    const Ref<Object> cell = CardScreens::part(row, "CardSprite");
    // The friend mark is already set by now; without a leader card there is just nothing to hang
    // the special marks on.
    if (!cell || !leaderCardOf(other)) return {};
    std::vector<Ref<ClipPlayer>> marks;
    if (other.SPECIAL_TYPE == 1) marks.push_back(ZT_Card::setNormalSpecialMark(cell));
    if (other.EVENT_SPECIAL_TYPE == 1) marks.push_back(ZT_Card::setEventSpecialMark(cell));
    return marks;
}

Ref<L_FRIEND> FriendRow::asFriend(const L_GUILD_FRIEND& mate) {
    // The two record types are bridged by JSON, so values pass over by column name. The result is
    // a separate row: changing it does not change `mate`.
    return ZT_Master::convartClass_fromDic<L_FRIEND>(Json::parse(mate.toJson()).root());
}

Text FriendRow::shortComment(std::string_view comment) {
    const Text line = comment.substr(0, comment.find_first_of("\r\n"));
    // Exactly 20 UTF-16 units stay whole; 21 are cut to 20 and followed by NextText, which makes
    // 23. A comment that starts with a line break gives an empty line.
    return length16(line) > CommentLength ? Text(cut16(line, 0, CommentLength) + NextText) : line;
}

Text FriendRow::yellPoints(const L_FRIEND& other) {
    // A friend already cheered today counts like a stranger until the date changes.
    const bool isFresh = other.STATE_ID == FriendState::Friend && !ZT_Clock::isToday(other.LAST_CHEER_DATE);
    return ZT_CommonSetting::Get(isFresh ? "FRIEND_POINT_FRIEND" : "FRIEND_POINT_NORMAL");
}
