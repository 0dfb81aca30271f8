#pragma once
#include "engine/object/Component.h"

struct L_USER_AVATAR;

/// The player's characters that stand on my page. Which ones is kept on this device.
class ZT_HomeAvatar : public Component {
    COMPONENT(ZT_HomeAvatar)
public:
    /// Where in the row a character stands; -1 if it does not.
    static int getHomeId(std::string_view key);
    void addChara(const L_USER_AVATAR& row);
    void hide(std::string_view key);

    void setup();  // once the tables are there: at first the player's own character

private:
    void place();
};
