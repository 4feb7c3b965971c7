#pragma once

#include <string>

#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

// The settings of an alliance that its leaders can change.
struct AllianceDetails {
  std::string Name, Description, FlagSourceId, FlagPaletteId;
  EAlliancePolicy Policy = EAlliancePolicy::Open;
  int32_t MinimumLevel = 0, MinimumTrophyCount = 0;
};

// A player's request to join the alliance.
struct AllianceRequestToJoinItemContext {
  std::string Id, Name, TitleId, Message;
  int32_t Level = 0, Trophies = 0;
  int64_t TimeInMilliseconds = 0;  // server time of the request
  std::string Status;              // what became of it, set by the list
  bool RequestManaged = false;
};

// Why accepting or declining a request to join has failed.
ENUM(EAllianceRequestError, Default = -1, ErrorAllianceRequestAlreadyProcessed = 0,
     ErrorAlliancePlayerInOtherAlliance = 1, ErrorPlayerBelowMinLevel = 2, ErrorPlayerBelowMinTrophy = 3);

struct BaseAllianceLeaderboardItemInfo {
  bool IsOutOfLeaderboardRange = false;
  std::string AllianceName, AllianceTag, AllianceId;
  int32_t RankPosition = 0;  // from 1
  AllianceFlagSourceAndPaletteAssetIds AllianceFlag;
};
struct AllianceLeaderboardItemInfo : BaseAllianceLeaderboardItemInfo {
  int32_t TrophyCount = 0, MemberCount = 0;
};

ENUM(ERecruitmentResult, AlreadyOnAlliance = 0, AlreadyInvited = 1, Success = 2);
struct AllianceRecruitmentData {
  ERecruitmentResult RecruitmentResult = ERecruitmentResult::AlreadyOnAlliance;
  int64_t ExpirationTime = 0;  // of the invitation, in server time: milliseconds after Success, else seconds
};

}  // namespace Quib
