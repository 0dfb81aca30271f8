#pragma once

/// What a prepare reply says in `ZT_GameMaster::nQuestStatus` or `nEventQuestStatus`.
enum class E_PREPARE_STATUS { READY, NO_STAMINA, EVENT_ENDED, RAID_BEATEN, RAID_TIME_OVER, LIMIT_REACHED, DAY_LIMIT_REACHED };
