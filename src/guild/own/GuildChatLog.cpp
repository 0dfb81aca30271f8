/*
 * Shows a chat log of any length with few objects. `draw` computes the place of every line from
 * the heights of the templates and sizes the grid to hold them all, then `follow` gives objects to
 * the lines near the view. `lateUpdate` repeats `follow`, which hands the objects of distant lines
 * to a pool for each kind and takes new ones from there. Positions are kept in the lines
 * themselves as `POS_Y`, so they must be laid out before `follow` can search them.
 */
#include "guild/own/GuildChatLog.h"

#include <algorithm>

#include "core/AssetBundleMng.h"
#include "data/ZT_GameData.h"
#include "data/ZT_Guild.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/ScrollView.h"
#include "guild/GuildViews.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/UiParts.h"

REGISTER(GuildChatLog)

namespace {
/// The one whom this member plays as; 0 for who is no longer in the guild.
int characterOf(int userId) {
    const auto& members = ZT_Guild::getInstance().Member();
    if (!members) return 0;
    const auto member = std::ranges::find(*members, userId, [](auto& row) { return row->USER_ID; });
    return member == members->end() ? 0 : (*member)->TYPE;
}
}  // namespace

GuildChatLog::Kind GuildChatLog::kindOf(const L_GUILD_CHAT& line) const {
    using enum ZT_GuildDef::E_CHAT_TYPE;
    const bool isOwn = line.USER_ID == ownUserId_;
    // System and date lines look the same whoever sent them; for the others the sender decides the
    // side. A type without a case becomes `unknown`, which takes no height and gets no object.
    switch (ZT_GuildDef::E_CHAT_TYPE(line.CHAT_TYPE)) {
        case SYSTEM:
            return system;
        case STAMP:
            return isOwn ? myStamp : memberStamp;
        case MESSAGE:
            return isOwn ? myMessage : memberMessage;
        case DATE:
            return date;
        default:
            return unknown;
    }
}

const Template& GuildChatLog::templateOf(Kind kind) {
    // The names stand in the order of `Kind`, which is their index: `myStamp` is 3 and loads
    // "Unit_ChatStampMy". `unknown` must not be passed, as neither array has a place for it.
    constexpr const char* names[] = {"System", "My", "Member", "StampMy", "StampMember", "Date"};
    if (!templates_[kind])
        templates_[kind] = Resources::load<Template>(format("{0}Unit_Chat{1}", GuildViews::PREFAB_PATH, names[kind]));
    return *templates_[kind];
}

void GuildChatLog::draw(const Ref<ListOf<L_GUILD_CHAT>>& chat, int ownUserId) {
    // Shown units belong to indices of the old lines, so all go back to their pools before the
    // lines change.
    for (auto& [index, unit] : std::exchange(listChatEntry, {})) _removeChatUnit(index, unit);
    lines_.assign(begin(chat), end(chat));
    // Has to be set before the heights are summed up, because `kindOf` compares senders with it.
    ownUserId_ = ownUserId;

    std::array<int, unknown + 1> heights{};
    for (int kind = 0; kind < unknown; ++kind) heights[kind] = int(templateOf(Kind(kind)).roots().front()->sizeDelta().y);
    int height = 0;
    for (auto& line : lines_) {
        // The margin stands between lines, not before the first: heights of 40 and 60 give
        // positions 0 and 45 and a total of 105.
        if (height > 0) height += CHAT_LOG_MARGIN;
        line->POS_Y = height;
        height += heights[kindOf(*line)];
    }

    const Ref<Object> grid = child("Grid");
    grid->setSizeDelta({grid->sizeDelta().x, height});
    // Moves the grid up by what does not fit, so the newest lines stand at the lower edge: a log
    // of 900 in a view of 400 is moved by 500. A shorter log stays at 0.
    grid->setAnchoredPosition({0, std::max(height - object().size().y, 0.f)});
    object().get<ScrollView>()->stop();
    // Limits the objects made in this call; `lateUpdate` makes the remaining ones, without a
    // limit.
    follow(CHAT_LOG_DRAW_MAX);
}

void GuildChatLog::lateUpdate() {
    follow(INT_MAX);
}

/// Lines have an object from one height of the view above it to its lower edge, and a little beyond for the frame's own movement.
void GuildChatLog::follow(int most) {
    const float top = child("Grid")->anchoredPosition().y, seen = object().size().y;
    const auto firstFrom = [this](float y) {
        return int(std::ranges::lower_bound(lines_, y, {}, [](auto& line) { return float(line->POS_Y); }) - lines_.begin());
    };
    // With the grid moved by 1000 and a view of 400, lines that start from 600 up to below 1600
    // are kept. The range begins above the view because a line is found by its upper edge and may
    // still reach into it. The binary search relies on `POS_Y` never falling from line to line.
    const int first = firstFrom(top - seen), end = firstFrom(top + 1.5f * seen);
    // Distant units are released first so that the loop below can use them again at once.
    std::erase_if(listChatEntry, [&](auto& entry) {
        const bool isFar = entry.first < first || entry.first >= end;
        if (isFar) _removeChatUnit(entry.first, entry.second);
        return isFar;
    });
    // Runs from the newest line back, so that a limit is spent on the lowest lines, which `draw`
    // has just scrolled to.
    for (int index = end - 1; index >= first && most > 0; --index) {
        const Kind kind = kindOf(*lines_[index]);
        if (kind == unknown || listChatEntry.contains(index)) continue;
        const Ref<Object> goUnit = _createChatUnit(kind, *lines_[index]);
        goUnit->setName(format("chat_{0}", index));
        listChatEntry.emplace(index, ChatUnit{kind, goUnit});
        --most;
    }
}

Ref<Object> GuildChatLog::_createChatUnit(Kind kind, const L_GUILD_CHAT& line) {
    using GuildViews::dateText, GuildViews::write;
    auto& pool = listChatLogEmpty[kind];
    // A pooled unit still carries the texts of its last line, so every text of its kind is written
    // again below. New units become children of the grid and stay there while they are pooled.
    const Ref<Object> goUnit = pool.empty() ? templateOf(kind).instantiate(child("Grid")) : pool.back();
    if (!pool.empty()) pool.pop_back();
    goUnit->setActive(true);
    // Positions grow downwards in the log but upwards in the grid, hence the sign.
    goUnit->setAnchoredPosition({0, -line.POS_Y});
    if (kind == memberMessage || kind == memberStamp) UiParts::showFace(goUnit->child("Portrait/Face"), characterOf(line.USER_ID));

    if (kind == date) {
        write(*goUnit, "Date", dateText(line.CHAT_DATE, "yyyy/MM/dd"));
    } else if (kind == myStamp || kind == memberStamp) {
        write(*goUnit, "Date", dateText(line.CHAT_DATE, "yyyy/MM/dd HH:mm"));
        write(*goUnit, "Name",
              format("{0}<size=14>（{1}）</size>", literal(line.USER_NAME), ZT_User::ConvertDispUserID(line.USER_ID)));
        showStamp(*goUnit->child("Stamp"), line.CHAT_DETAIL);
    } else {
        write(*goUnit, "Name",
              kind == system ? dateText(line.CHAT_DATE, "yyyy/MM/dd HH:mm")
                             : format("{0}({1})", line.USER_NAME, dateText(line.CHAT_DATE, "HH:mm")));
        write(*goUnit, "Message/Text", line.CHAT_DETAIL);
    }
    return goUnit;
}

// Hides the unit and pools it, but leaves `listChatEntry` alone. The caller has to drop the entry
// as well, or the same object would stand for two lines.
void GuildChatLog::_removeChatUnit(int index, const ChatUnit& unit) {
    unit.goUnit->setName(format("chat_{0}_free", index));
    unit.goUnit->setActive(false);
    listChatLogEmpty[unit.kind].push_back(unit.goUnit);
}

void GuildChatLog::showStamp(Object& place, std::string_view stampId) {
    enum { picture, moving };
    place.destroyChildren();
    const Ref<M_CHAT_STAMP> stamp = gameData().dicM_ChatStamp->get(stampId);
    const Ref<Sprite> sprite =
        stamp && stamp->TYPE == picture ? AssetBundleMng::load<Sprite>(stamp->ASSET_PATH, stamp->ASSET_NAME) : nullptr;
    Ref<Object> shown = sprite ? GX_wxUtility::createImage("stamp", &place, sprite) : Ref<Object>();
    if (stamp && stamp->TYPE == moving) shown = AssetBundleMng::instantiate(stamp->ASSET_PATH, stamp->ASSET_NAME, &place);
    // A stamp that could not be shown still leaves an empty child, so the name and the rectangle
    // below have something to go to.
    if (!shown) shown = Object::make("stamp", &place);
    shown->setName("stamp");
    shown->setRect({.anchorMin = vec2(0), .anchorMax = vec2(1)});
}
