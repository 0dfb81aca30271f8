/*
 * Fills the header with the player's status, lets the stamina bar move with time, and dresses the
 * footer and picks the music. UpdateUserStatus writes all values of the header at once, while the
 * stamina methods touch only the bar and share one named timer. changePage in the home scene
 * starts and stops that timer, and SetStaminaUpdates ends it when stamina is full.
 */
#include <algorithm>

#include "core/AssetBundleMng.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/base/Preferences.h"
#include "engine/object/Timer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "home/HomePages.h"
#include "home/Stamina.h"
#include "home/countIcon.h"
#include "ui/widgets/ZT_Batch.h"

namespace {
constexpr char staminaTimer[] = "SetStaminaUpdates";

void setText(const Ref<Object>& parent, std::string_view path, const Text& text) { parent->child(path)->get<Label>()->setText(text); }
Text grouped(int number) { return format("{0:#,0}", number); }
}  // namespace

void Home::UpdateUserStatus() {
    Ref<U_STATUS> status = ZT_User::Status();
    goHeader->child("ExpBar")->get<Slider>()->setValue(ZT_User::GatProgressValue(float(status->EXP), float(status->END_EXP)));
    setText(goHeader, "ExpBar/Value", format("{0}/{1}", status->EXP, status->END_EXP));
    Stamina::showBar(*goHeader->child("StaminaBar"), status->STM, status->STM_MAX, false);
    setText(goHeader, "GP/Text", grouped(status->GOLD));
    setText(goHeader, "NozaCoin/Text", grouped(ZT_User::GetUserStone()));
    setText(goHeader, "Lv/Text", toText(status->LV));
    // An id of 0 or less takes the name at index 1.
    const char* chara = ZT_Def::CHARA_NAME[std::max(ZT_User::GetCharaId(), 1)];
    goHeader->child("Chara")->get<Image>()->setSprite(Resources::load<Sprite>(Text("Graphics/Home/Face/") + chara));
    showFriendRequests(goHeader->child("CountIcon"));
}

void Home::SetStaminaBarUpdates(int nStamina, int nStaminaMax) { Stamina::showBar(*goHeader->child("StaminaBar"), nStamina, nStaminaMax, true); }

// --- stamina that grows back -------------------------------------------------------------------------------------------------

void Home::SetStaminaIni() {
    // Asked at nearly every change of page, so a running timer is left alone: a second one would
    // not help, and a restart would put off the next tick.
    if (Stamina::isFull() || Timer::running(this, staminaTimer)) return;
    // The flag suppresses one start while no page is current yet. It is cleared only in that case,
    // since the exchange is not reached once ePage is set.
    if (ePage == NONE && std::exchange(isQuestReturnAutoStamina, false)) return;
    Timer::repeat(this, staminaTimer, Stamina::tickPeriod, Stamina::tickPeriod, bind(this, &Home::SetStaminaUpdates));
}

void Home::RemoveUpdateStamina() { Timer::cancel(this, staminaTimer); }

void Home::SetStaminaUpdates() {
    // The timer cancels itself here; a later SetStaminaIni can start it again when stamina has
    // been spent.
    if (Stamina::isFull()) return RemoveUpdateStamina();
    Stamina::tick(*goHeader->child("StaminaBar"));
}

// --- footer and music --------------------------------------------------------------------------------------------------------

void Home::drawBatch() {
    Ref<Object> icon = goFooter->child("GuildIcon");
    Ref<Object> badge = icon->child("Batch");
    const bool isWanted = ZT_Guild::getInstance().isHomeBatch();
    // The badge is made when it is first wanted and from then on only switched on and off.
    if (badge) return badge->setActive(isWanted);
    if (!isWanted) return;
    badge = &ZT_Batch::create("Batch", icon, "")->object();
    badge->setAnchors(vec2(1), vec2(1));
    badge->setPivot(vec2(1));
    // At half scale, the 64 units come out as 32.
    badge->setSize(vec2(64));
    badge->setScale({0.5f, 0.5f, 1});
}

void Home::setHomeUnderIcon() {
    // POSITION_ID is the index. Place 0 is only a filler, so 1 to 5 are valid and other numbers
    // are skipped.
    static constexpr const char* places[] = {"", "HomeIcon", "QuestIcon", "CardCostumeIcon", "GachaIcon", "ShopIcon"};
    const DateTime now = ZT_Clock::getServerTime();
    for (auto& row : ZT_LocalData::loadData<M_HOME_UNDER_ICON>()) {
        const auto start = DateTime::parse(row->DIST_START_TIME), end = DateTime::parse(row->DISP_END_TIME);
        // Both ends belong to the period, and a date that cannot be parsed leaves its side open.
        if ((start && now < *start) || (end && *end < now) || row->POSITION_ID < 1 || row->POSITION_ID >= int(std::size(places))) continue;
        Ref<Object> icon = goFooter->child(places[row->POSITION_ID]);
        Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(lower(row->ASSET_PATH));
        Ref<Sprite> sprite = bundle ? bundle->load<Sprite>(row->ASSET_NAME) : Ref<Sprite>();
        // The first row that yields a sprite gets the place. The child "cover" keeps out later
        // rows, and a repeated call as well.
        if (!icon || !sprite || icon->child("cover")) continue;
        Ref<Object> cover = Object::make("cover", icon);
        // Anchors from 0 to 1 with no extra size stretch the cover over the whole icon.
        cover->setAnchors(vec2(0), vec2(1));
        cover->setSizeDelta(vec2(0));
        cover->add<Image>()->setSprite(sprite);
    }
}

void Home::PlayHomeBGM() {
    constexpr char standardFile[] = "MyRoom_DefaultBGM", standardBundle[] = "bgm_001";
    const Text path = Preferences::getText("BGM_PATH", standardBundle);
    // A stored path may hold the name of the standard file instead of its bundle; it is then
    // replaced by "bgm_001".
    ZT_Sound::loadPlayBGM(Preferences::getText("BGM_FILE", standardFile), path == standardFile ? Text(standardBundle) : path, 0.2f);
}
