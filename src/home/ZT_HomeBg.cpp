/*
 * Keeps the home scene's background: the look of my page, which can change with the time of day,
 * and the still picture behind other pages. A request looks up the background's row, loads its
 * bundle, sets the parts of the day and then lets create make the object that show puts in place.
 * goBg is the current look and goBgBuf the one that a fade brings in; showMenu swaps both for
 * BackgroundMenu. Pictures arrive later, so the callbacks that receive them check that the choice
 * still holds.
 */
#include "home/ZT_HomeBg.h"

#include "core/AssetBundleMng.h"
#include "core/ZT_Clock.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/object/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/footer/Footer.h"
#include "ui/windows/ZT_IconConnect.h"

REGISTER(ZT_HomeBg)

namespace {
constexpr float FADE_TIME = 20;

// A clock time as one number: 18:05 gives 1805. setTimezones takes the colons out of the table's
// times so that the two compare.
int timeNow() { return readInt(ZT_Clock::getServerTime().text("HHmm")).value_or(0); }

int boxGacha() {
    int& id = ZT_GameMaster::getInstance().gachaId;
    if (const auto box = id == 0 ? ZT_LocalData::loadFirst<L_BOX_GACHA_LIST>() : nullptr) id = box->BOX_GACHA_ID;
    constexpr int standard = 10002;
    // The choice is written back to the shared gachaId, so later calls keep to the same box.
    return id = id == 0 ? standard : id;
}
}  // namespace

void ZT_HomeBg::wake() {
    goBgMenu = child("BackgroundMenu");
    goStand = child("Stand");
    drawStand(false);
}

void ZT_HomeBg::setBg(int nBgId) { request(nBgId, false); }

void ZT_HomeBg::changeBg(int nBgId) {
    ZT_IconConnect::draw();
    if (!request(nBgId, true)) ZT_IconConnect::hide();
}

/// The old background stays until the new one is there.
bool ZT_HomeBg::request(int nBgId, bool isChange) {
    Ref<M_BACKGROUND> row = ZT_GameData::getInstance().dicM_Background->get(toText(nBgId));
    if (!row) return false;
    ZT_ApiAssetMng::load(row->ASSET_PATH, bind(this, [this, row, isChange](const Ref<Bundle>& bundle) {
        if (!bundle) return isChange && !ZT_ApiAssetMng::isContainsKey(row->ASSET_PATH) ? ZT_IconConnect::hide() : void();
        // create reads sBgName and sTimezoneKey, so both have to be set first.
        setTimezones(*row);
        create(bind(this, [this, isChange](const Ref<Object>& next) {
            if (next) show(next);
            if (!isChange) return;
            ZT_IconConnect::hide();
            if (Ref<Footer> footer = object().getAbove<Home>()->object().getFirstBelow<Footer>(true)) footer->onBgChange();  // hidden in the bare view
        }));
    }));
    return true;
}

void ZT_HomeBg::setTimezones(const M_BACKGROUND& row) {
    sBgName = lower(row.ASSET_PATH);
    listTimezone.clear();
    const auto times = split(replaceAll(row.TIME_ZONE, ":", ""), ","), types = split(row.TIME_ZONE_TYPE, ",");
    // Times and types pair up by position: "06:00,18:00" with "day,night" gives 600 for day and
    // 1800 for night. What one list has too many is dropped, as is a time that is no number.
    for (size_t i = 0; i < std::min(times.size(), types.size()); ++i)
        if (auto start = readInt(times[i])) listTimezone.push_back({*start, types[i]});
    sTimezoneKey = typeNow();
    nServerTime = timeNow();
}

void ZT_HomeBg::show(const Ref<Object>& next) {
    // A fade may be under way, so the one that was coming in goes too.
    for (auto& former : {goBg, goBgBuf})
        if (former) former->destroy();
    goBg = next;
    goBg->setFirst();
    goBgBuf.clear();
}

/// None before the first part of the day.
Text ZT_HomeBg::typeNow() const {
    Text type;
    // The last zone that has begun wins, so the table has to list them in rising order. With zones
    // at 600 and 1800, 17:30 gives the first.
    for (auto& zone : listTimezone)
        if (zone.start <= timeNow()) type = zone.type;
    return type;
}

/// Its pictures are large, so they are decoded beside the frames. Reports none if there is none or another one is wanted by then.
void ZT_HomeBg::create(Callback<void(const Ref<Object>&)> onCreated) {
    Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(sBgName);
    if (!bundle) return onCreated({});  // the scene is about to go
    const Text name = sTimezoneKey.empty() ? Text("Home_Bg") : "Home_Bg_" + sTimezoneKey;
    bundle->loadLater<Template>(name, bind(this, [=, this, bgName = sBgName, timezone = sTimezoneKey](Ref<Template> source) {
        if (!source) logError("no " + name + " in the bundle " + bgName);
        // Loads may end out of order; comparing with the values held at the request drops the
        // outcome of an older one.
        if (!source || bgName != sBgName || timezone != sTimezoneKey) return onCreated({});
        Ref<Object> made = source->instantiate(&object());
        made->setActive(!goBgMenu->active());
        onCreated(made);
    }));
}

void ZT_HomeBg::update() {
    if (goBgBuf) {
        // Five seconds in, share is 0.25 and the old look stands at 0.75. From 1 on it is
        // destroyed and the new one takes over goBg.
        const float share = float(Time::now() - fStartTime) / FADE_TIME;
        if (goBg) goBg->getOrAdd<OpacityGroup>()->setAlpha(1 - share);
        if (share < 1) return;
        if (goBg) goBg->destroy();
        goBg = std::exchange(goBgBuf, {});
    } else if (goBg && !listTimezone.empty() && std::exchange(nServerTime, timeNow()) != nServerTime) {
        changeTime();
    }
}

/// On my page the new look fades in; behind another page it takes the place at once.
void ZT_HomeBg::changeTime() {
    const Text type = typeNow();
    if (type.empty() || type == sTimezoneKey) return;
    sTimezoneKey = type;
    create(bind(this, [this](const Ref<Object>& next) {
        if (!next) return;
        if (goBgMenu->active()) return show(next);
        // The new one goes behind, since it is the old one on top that turns clear.
        next->setFirst();
        goBgBuf = next;
        fStartTime = Time::now();
    }));
}

/// The former background stays until the new one is decoded.
void ZT_HomeBg::changeBgMenu(Home::E_BG_TYPE eBgType) {
    eBgWanted = eBgType;
    if (eBgType == Home::BG_MY_PAGE) return showMenu(false);

    struct Backdrop {
        const char* bundle;
        Text name;
    };
    const Backdrop backdrop = [&]() -> Backdrop {
        switch (eBgType) {
            case Home::BG_PVP_TOP: return {"uiparts", "ZT_SP_PvpBackground"};
            case Home::BG_GACHA: return {"gacha", "_UI_Gacha_background"};
            case Home::BG_BOX_GACHA: return {"boxgacha_menu", "background_" + toText(boxGacha())};
            case Home::BG_QUEST: return {"uiparts", "Area_bg_03"};
            case Home::BG_AVATAR_RANKUP: return {"uiparts", "bg_PowerUp"};
            case Home::BG_AVATAR_CHANGE: return {"uiparts", "bg_CostumeChange"};
            default: return {"uiparts", "_UI_Background"};
        }
    }();
    Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(backdrop.bundle);
    // Without the bundle the menu keeps the picture it has.
    if (!bundle) return showMenu(true);
    bundle->loadLater<Sprite>(backdrop.name, bind(this, [this, eBgType](Ref<Sprite> sprite) {
        // Another page may have been opened during the load; the newest wish wins.
        if (eBgType != eBgWanted) return;
        showMenu(true, sprite);
    }));
}

void ZT_HomeBg::showMenu(bool isMenu, const Ref<Sprite>& sprite) {
    if (sprite) goBgMenu->get<Image>()->setSprite(sprite);
    goBgMenu->setActive(isMenu);
    for (auto& part : {goBg, goBgBuf, child("Stage")})
        if (part) part->setActive(!isMenu);
}

void ZT_HomeBg::drawStand(bool bDraw) {
    if (goStand) goStand->setActive(bDraw);
}
