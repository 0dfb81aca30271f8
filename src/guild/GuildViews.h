#pragma once
#include "data/ZT_GuildDef.h"
#include "data/records/Social.h"
#include "engine/object/Component.h"

class Sprite;

/// Gives its object's image a picture of the guilds' atlas, which comes with a bundle: `<image component="GuildSkin"
/// skin="bg_blue"/>`.
class GuildSkin : public Component {
    COMPONENT(GuildSkin)
public:
    Text skin;
    FIELD(skin);

    static Ref<Sprite> sprite(const Text& name);
    void wake() override;
};

/// How guilds and their members are shown, on whatever page. Each fills those children that the template has.
namespace GuildViews {
inline constexpr char PREFAB_PATH[] = "Graphics/Home/Prefab/Guild/";
using Members = std::vector<Ref<L_GUILD_MEMBER>>;

void write(const Object& root, std::string_view path, const Text& text);
/// A date of the server's in this pattern; empty for what is none.
Text dateText(std::string_view date, std::string_view pattern);
/// Puts a typed text into its field, which takes no more than the longest from now on, and gives what it holds.
Text cutInput(const Ref<Object>& field, const Text& text, int longest);
/// A tab with a plate "On" and a caption "Text", of which the atlas has an "_out" version too.
void showTab(const Object& tab, const Text& caption, bool isOn);
/// The mark of news in the upper right corner; none if it is not wanted.
Ref<Object> showBadge(Object& button, bool isWanted, float size = 64);

/// Name, number of members, policy, subscription and emblem.
void showSummary(const Object& row, const L_GUILD& guild);
/// The head of a guild's page, and its comment.
void showStatus(const Object& page, const L_GUILD& guild, const Ref<ListOf<L_GUILD_MEMBER>>& members);
Ref<L_GUILD> asListed(const U_GUILD& own);

/// Those of this state, in this order.
Members sorted(const Ref<ListOf<L_GUILD_MEMBER>>& all, ZT_GuildDef::E_SUBSCRIPTION_STATE state, int sortType);
void showSortType(const Object& memberFrame, int sortType);
/// A new last row of a list, named by its place.
Ref<Object> addMemberRow(const char* templateName, Object& list, const L_GUILD_MEMBER& member);
void showLeaderCard(const Ref<Object>& cell, int cardId, int attribute);
}  // namespace GuildViews
