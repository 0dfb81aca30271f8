#include "engine/app/Tour.h"
#include "engine/base/Format.h"
#include "quest/board/Quest.h"
#include "quest/board/pieces/ZT_Character.h"

namespace {
/// `stands 4 WO`: the player's character is in this column of the board, on a tile with this code.
Tour::Outcome expectTile(Tour::Words words) {
    const Ref<Quest> quest = Quest::find();
    if (words.size() != 2) co_return "it needs a column and a code";
    if (!quest || quest->nPlayerId == 0) co_return "there is no board";
    const Cell cell = quest->cChara->getTilePos(quest->nPlayerId);
    const Text found = format("{0} {1}", cell.x, ZT_Map::TILE_INFO[quest->cMap->getTileType(cell.x, cell.y)].sType);
    co_return found == words[0].text + " " + words[1].text ? "" : "it is " + found;
}

const bool hasTileStep = (Tour::addStep("stands", expectTile), true);
}  // namespace
