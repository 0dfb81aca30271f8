/*
 * Builds the level buttons of one song and shrinks the window to fit them. A press closes the
 * window first and then lets the pressed button make the choice. list() adds to the rows already
 * there and never raises the height, so it suits one call per window.
 */
#include "settings/ZT_WinBgmDetail.h"

#include <algorithm>

#include "core/ZT_Def.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/Button.h"
#include "settings/BGMSelectComponent.h"
#include "settings/BGMSetting.h"

REGISTER(ZT_WinBgmDetail)

void ZT_WinBgmDetail::setParam(const WinParams&) { sSeCloseClick = ZT_Def::SE_CLICK_OK; }

void ZT_WinBgmDetail::list(const TrackData& song, int trackNumber, int levels) {
    setText("Title/Text", song.Title_Pub);
    for (int level = 1; level <= levels; ++level) {
        const auto button = instantiate("Graphics/Home/Prefab/BgmSelectLevelBtn", child("ScrollView/Content"))->get<BGMSelectComponent>();
        button->AreaId = song.AreaID, button->TrackLv = level, button->TrackNumber = trackNumber;
        button->setTrackLevel(format("Lv.{0}", level));
        button->get<Button>()->onClick.add(bind(this, [this, button] {
            // A second tap while the window closes, or one while another window is in front, must
            // not choose.
            if (!isInFront() || bClosing) return;
            CloseDialog();
            button->OnSelectLevel();
        }));
    }
    // Only as high as its rows, as long as they have room.
    const float rowHeight = 90, around = 250;
    // Three levels give 3 * 90 + 250 = 520; a window 800 high keeps its 800 from seven levels on,
    // which would need 880.
    object().setSize({object().size().x, std::min(object().size().y, levels * rowHeight + around)});
}
