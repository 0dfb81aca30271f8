#pragma once
#include <array>
#include <map>

#include "data/records/Social.h"
#include "engine/object/Component.h"

class Template;

/// The lines of a guild's chat in the scroll view of its object. However long the log is, only those near the view have objects,
/// which go back to a pool of their kind when they leave it.
class GuildChatLog : public Component {
    COMPONENT(GuildChatLog)
public:
    static constexpr int CHAT_LOG_MARGIN = 5;     // between two lines
    static constexpr int CHAT_LOG_DRAW_MAX = 10;  // lines that `draw` makes at once

    /// Lays these lines out anew, and shows the newest.
    void draw(const Ref<ListOf<L_GUILD_CHAT>>& chat, int ownUserId);
    /// Follows the view.
    void lateUpdate() override;

    /// Puts a stamp's picture on its place, as the child "stamp". An unknown one shows nothing.
    static void showStamp(Object& place, std::string_view stampId);

private:
    enum Kind { system, myMessage, memberMessage, myStamp, memberStamp, date, unknown };
    struct ChatUnit {
        Kind kind;
        Ref<Object> goUnit;
    };

    Kind kindOf(const L_GUILD_CHAT& line) const;
    const Template& templateOf(Kind kind);
    void follow(int most);
    Ref<Object> _createChatUnit(Kind kind, const L_GUILD_CHAT& line);
    void _removeChatUnit(int index, const ChatUnit& unit);

    std::vector<Ref<L_GUILD_CHAT>> lines_;  // as they were drawn, whatever has become of the log since
    int ownUserId_ = 0;
    std::map<int, ChatUnit> listChatEntry;  // by the index of their line
    std::array<std::vector<Ref<Object>>, unknown> listChatLogEmpty;
    std::array<Ref<Template>, unknown> templates_;
};
