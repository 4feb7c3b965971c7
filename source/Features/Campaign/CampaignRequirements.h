#pragma once

#include "source/Features/Campaign/CampaignModels.h"

// Conditions that may keep a campaign, a chapter or an act closed. Each has a text for its screen.
namespace Quib {

class BaseRequirement : public ICampaignEntityRequirement {
 public:
  ELockReason GetLockType() const override { return _lockType; }
  bool HasChanged(const UnlockStatus&, const Engine::Any&) const override { return false; }
  std::string GetLockDescription() const override { return Key(); }  // a key, unless overridden

 protected:
  explicit BaseRequirement(ELockReason lockType) : _lockType(lockType) {}
  std::string Key() const;  // "locked_belowlevel"

 private:
  ELockReason _lockType;
};

struct MissingPreviousRequirement : BaseRequirement {
  MissingPreviousRequirement() : BaseRequirement(ELockReason::MissingPrevious) {}
};

class LevelBasedRequirement : public BaseRequirement {
 public:
  const int32_t Level;

 protected:
  LevelBasedRequirement(ELockReason lockType, int32_t level) : BaseRequirement(lockType), Level(level) {}
  static bool HasReached(const Engine::Any& experience, int32_t level);  // the level was reached by this very event
};
struct BelowLevelRequirement : LevelBasedRequirement {
  explicit BelowLevelRequirement(int32_t level) : LevelBasedRequirement(ELockReason::BelowLevel, level) {}
  bool HasChanged(const UnlockStatus&, const Engine::Any& data) const override { return HasReached(data, Level); }
  std::string GetLockDescription() const override;  // a finished text
};
struct AboveLevelRequirement : LevelBasedRequirement {
  explicit AboveLevelRequirement(int32_t level) : LevelBasedRequirement(ELockReason::AboveLevel, level) {}
  bool HasChanged(const UnlockStatus&, const Engine::Any& data) const override { return HasReached(data, Level + 1); }
};

class CharacterRequirement : public BaseRequirement {
 public:
  const int32_t AmountRequired;
  const std::vector<std::string> RequiredCharacters;

  CharacterRequirement(const Client::TCharacterRequirement& record, std::string parentName);
  bool HasChanged(const UnlockStatus& currentStatus, const Engine::Any& data) const override;
  std::string GetLockDescription() const override;

 private:
  std::string _parentName;
};

// Open on some days of the week, from midnight to midnight by UTC.
class WeekDayRequirement : public BaseRequirement {
 public:
  explicit WeekDayRequirement(const std::vector<Client::TEWeekDays>& days);
  bool HasChanged(const UnlockStatus& currentStatus, const Engine::Any& data) const override;
  const std::array<bool, 7>& Days() const { return _days; }  // from Sunday
  int32_t RemainingTimeToChange() const;  // seconds until it opens or closes; if it is open every day, up to a week

 private:
  std::array<bool, 7> _days{};  // from Sunday
};

class LeagueRequirement : public BaseRequirement {
 public:
  explicit LeagueRequirement(std::string leagueId)
      : BaseRequirement(ELockReason::BelowLeague), _leagueId(std::move(leagueId)) {}
  bool HasChanged(const UnlockStatus& currentStatus, const Engine::Any& data) const override;
  std::string GetLockDescription() const override;  // a finished text

 private:
  std::string _leagueId;
};

}  // namespace Quib
