#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"

#include "protocol/competitive_play.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

PlayerCharacterSnapshot::PlayerCharacterSnapshot(const Client::TPlayerCharacterSnapshot& record)
    : CharacterItemId(record.CharacterItemId),
      Evolution(record.Evolution),
      Level(record.Level),
      Quality(record.Quality),
      Promotion(record.Promotion) {}

PlayerItemCompetitivePlayDefenseLog::PlayerItemCompetitivePlayDefenseLog(
    const Client::TPlayerCompetitivePlayDefenseLogEntry& record)
    : PlayerItemOf(record.Id, record.Id, EPlayerItemType::CompetitivePlayDefenseLog, 0),
      NumberOfStars(record.NumberOfStars),
      AttackerLevel(record.AttackerLevel),
      AttackerName(record.AttackerName),
      AttackerPlayerId(record.AttackedId),
      BankId(record.BankId),
      DefenderRewards(GIItemDropEntity::Parse(record.DefenderReward)),
      AttackerCharacters(record.AttackerCharacters.begin(), record.AttackerCharacters.end()),
      DefenderCharacters(record.DefenderCharacters.begin(), record.DefenderCharacters.end()),
      EarnedTrophies(record.DefenderTrophiesOutcome),
      AttackerTrophies(record.AttackerTrophiesCount) {}

}  // namespace Quib
