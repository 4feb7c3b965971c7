#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

ENUM(ELoginCalendarPrizeType, Character3DModel = 0, PrizeImage = 1, CharacterPieceAndPrizeImage = 2);

struct LoginCalendarDropInfo {  // the reward of a day
  int16_t Index = 0;
  bool IsHighlighted = false;
  std::string ItemId;
  int32_t Amount = 0;
  RECORD(LoginCalendarDropInfo)
};

// A calendar, and how far the player has come in it. Times are the server's, in milliseconds.
struct LoginCalendarInfo {
  static constexpr int64_t Day = 24 * 60 * 60 * 1000;

  std::string EventKey, EventId;  // EventKey identifies the calendar in the game, EventId in claims
  std::string CalendarId, Name, Hash;
  int32_t Priority = 0;  // the higher it is, the later the calendar's tab comes
  int64_t StartDate = 0, NextClaimReleaseDate = 0, EndDate = 0;
  bool IsResettable = false;   // after a missed day the calendar starts again
  bool IsStreak = false;       // the calendar continues after its last day
  bool IsOnSale = false;       // the player can buy the calendar, but doesn't have it yet
  std::string StoreProductId;  // the product by which it is sold
  std::vector<LoginCalendarDropInfo> Drops;
  int16_t LastClaimIndex = 0;  // how many days the player has claimed

  // ---- The calendar's look. Texts are keys
  ELoginCalendarPrizeType CalendarPrizeType = ELoginCalendarPrizeType::Character3DModel;
  std::string ChasePriceIconUrl, CharacterId;
  bool IsSpecialCharacterAnimation = false, HasPlayedFeedbackAnimationOnce = false;
  std::map<std::string, std::string> LocalizationMapKeys;
  std::string BgBottomColor, BgCenterColor, BgTopColor;
  bool HasBackgroundColors() const { return !BgBottomColor.empty() && !BgCenterColor.empty() && !BgTopColor.empty(); }

  int16_t CurrentClaimIndex() const { return int16_t(LastClaimIndex + 1); }
  int64_t LimitClaimDate() const { return NextClaimReleaseDate + Day; }  // from then on the day counts as missed
  int32_t NumberOfDays() const { return int32_t(Drops.size()); }
  bool IsInfinite() const { return EndDate == StartDate; }
  bool IsCompleted() const { return !IsStreak && NumberOfDays() == LastClaimIndex; }
  int32_t StreakDays() const { return std::max(LastClaimIndex - NumberOfDays() + 1, 0); }
  const LoginCalendarDropInfo* GetDropAt(int32_t claimIndex) const {  // null: there is no such day
    return claimIndex >= 0 && claimIndex < NumberOfDays() ? &Drops[size_t(claimIndex)] : nullptr;
  }
  bool IsCurrentPrizeClaimed(int64_t serverTime) const {
    return (IsCompleted() && !IsResettable) || serverTime < NextClaimReleaseDate;
  }
  bool HasCalendarEnded(int64_t serverTime) const { return serverTime >= EndDate; }
  RECORD(LoginCalendarInfo)
};

}  // namespace Quib
