#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Quib {

namespace Client {
struct TBestCharacterSnapshot;
struct TZaphAllianceMemberScore;
}  // namespace Client

// The best score of a member of the alliance on a stage, and the team with which it was reached.
struct ZaphStageMemberScore {
  struct BestCharacter {
    std::string CharactedId;
    int32_t Level = 0, Evolution = 0, Quality = 0, Promotion = 0, Power = 0;

    BestCharacter() = default;
    explicit BestCharacter(const Client::TBestCharacterSnapshot& record);
  };

  std::string PlayerId;
  int64_t HighestScore = 0;
  std::vector<BestCharacter> Team;  // empty: the team isn't known
  int32_t PlayerPosition = 0;       // from 1

  ZaphStageMemberScore() = default;
  ZaphStageMemberScore(const Client::TZaphAllianceMemberScore& record, int32_t playerPosition);
};

}  // namespace Quib
