#pragma once

#include <memory>

#include "source/Battle/Score/CharacterRestrictions.h"

namespace Quib {

class CharacterDataInfo;
struct RecommendedCharacter;

// What a tournament asks of whoever wants to take part in it.
class BaseSubscriptionRequirement {
 public:
  using Lines = std::vector<Battle::ArenaEntryRequirement>;

  explicit BaseSubscriptionRequirement(std::string localizationKey) : _localizationKey(std::move(localizationKey)) {}
  virtual ~BaseSubscriptionRequirement() = default;
  virtual Lines Evaluate() const = 0;  // as the player reads it now, and whether he fulfils it

 protected:
  Lines Line(int32_t needed, int32_t owned) const;  // {0} in the text is what is needed

 private:
  std::string _localizationKey;
};

struct PlayerLevelSubscriptionRequirement : BaseSubscriptionRequirement {
  int32_t MinPlayerLevel;
  PlayerLevelSubscriptionRequirement(int32_t minPlayerLevel, std::string localizationKey);
  Lines Evaluate() const override;
};

struct ItemSubscriptionRequirement : BaseSubscriptionRequirement {
  std::string ItemId;
  int32_t MinQuantity;
  ItemSubscriptionRequirement(std::string localizationKey, std::string itemId, int32_t minQuantity);
  Lines Evaluate() const override;
};

// Unlocked characters, whoever they are.
struct CharacterCountSubscriptionRequirement : BaseSubscriptionRequirement {
  int32_t MinQuantity;
  CharacterCountSubscriptionRequirement(std::string localizationKey, int32_t minQuantity);
  Lines Evaluate() const override;
};

// Enough unlocked characters for each rule; each has a text of its own.
struct CharacterSubscriptionRequirement : BaseSubscriptionRequirement {
  std::vector<Battle::CharacterRestrictionRule> Rules;
  int32_t MinQuantity;
  CharacterSubscriptionRequirement(std::string localizationKey, std::vector<Battle::CharacterRestrictionRule> rules,
                                   int32_t minQuantity);
  Lines Evaluate() const override;
  // Adds whom the rules name, once each; the recommended ones are flagged.
  void GetRequiredCharactersNonAlloc(std::vector<std::shared_ptr<CharacterDataInfo>>& requiredCharacters,
                                     const std::vector<RecommendedCharacter>& recommendedCharacters) const;
};

}  // namespace Quib
