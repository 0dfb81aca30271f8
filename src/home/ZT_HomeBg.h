#pragma once
#include <vector>

#include "home/Home.h"

struct M_BACKGROUND;
class Sprite;

/// What lies behind the pages: on my page the background of the player's choice, which follows the server's time of day, and a
/// picture of its own behind the others.
class ZT_HomeBg : public Component {
    COMPONENT(ZT_HomeBg)
public:
    void setBg(int nBgId);     // at the entry
    void changeBg(int nBgId);  // the player has chosen another; the footer tells him when it is there
    void changeBgMenu(Home::E_BG_TYPE eBgType);
    void drawStand(bool bDraw);  // that costumes are tried on

    void wake() override;
    void update() override;

private:
    bool request(int nBgId, bool isChange);
    void setTimezones(const M_BACKGROUND& row);
    Text typeNow() const;
    void create(Callback<void(const Ref<Object>&)> onCreated);
    void show(const Ref<Object>& next);
    void changeTime();
    void showMenu(bool isMenu, const Ref<Sprite>& sprite = {});

    /// A part of the day with a look of its own.
    struct Timezone {
        int start;  // as HHmm
        Text type;
    };
    std::vector<Timezone> listTimezone;
    Text sTimezoneKey;  // the look on show
    Text sBgName;       // the bundle
    Ref<Object> goBg, goBgBuf, goBgMenu, goStand;  // the buffer comes in behind while the old one fades
    Home::E_BG_TYPE eBgWanted = Home::BG_MY_PAGE;
    double fStartTime = 0;
    int nServerTime = -1;
};
