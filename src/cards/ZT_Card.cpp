#include "cards/ZT_Card.h"

#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"

REGISTER(ZT_Card)

namespace {
constexpr const char* ASSET_NAME_END[] = {"_cutin", "_m", "_s"};  // each size has bundles of its own
}

void ZT_Card::setup(ZT_Def::E_CARD_TYPE eCard, int nCardId) {
    const Text id = toText(nCardId);
    Ref<M_CARD> card = ZT_GameData::getInstance().dicM_Card->get(id);
    setup_assetBundle(card ? lower(card->ASSET_PATH + ASSET_NAME_END[int(eCard)]) : Text(), id);
}
