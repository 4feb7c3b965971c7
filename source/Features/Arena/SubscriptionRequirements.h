#pragma once

#include <memory>

#include "source/Battle/Score/CharacterRestrictions.h"

namespace Quib {

class CharacterDataInfo;
struct RecommendedCharacter;

// A condition for taking part in a tournament.
class BaseSubscriptionRequirement {
 public:
  using Lines = std::vector<Battle::ArenaEntryRequirement>;

  explicit BaseSubscriptionRequirement(std::string localizationKey) : _localizationKey(std::move(localizationKey)) {}
  virtual ~BaseSubscriptionRequirement() = default;
  virtual Lines Evaluate() const = 0;  // the texts to show, and whether the player fulfils each

 protected:
  Lines Line(int32_t needed, int32_t owned) const;  // {0} in the text is `needed`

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

// A number of unlocked characters, whichever they are.
struct CharacterCountSubscriptionRequirement : BaseSubscriptionRequirement {
  int32_t MinQuantity;
  CharacterCountSubscriptionRequirement(std::string localizationKey, int32_t minQuantity);
  Lines Evaluate() const override;
};

// Enough unlocked characters for each rule. Each rule has its own text.
struct CharacterSubscriptionRequirement : BaseSubscriptionRequirement {
  std::vector<Battle::CharacterRestrictionRule> Rules;
  int32_t MinQuantity;
  CharacterSubscriptionRequirement(std::string localizationKey, std::vector<Battle::CharacterRestrictionRule> rules,
                                   int32_t minQuantity);
  Lines Evaluate() const override;
  // Adds the characters that the rules name, each once, and flags the recommended ones.
  void GetRequiredCharactersNonAlloc(std::vector<std::shared_ptr<CharacterDataInfo>>& requiredCharacters,
                                     const std::vector<RecommendedCharacter>& recommendedCharacters) const;
};

}  // namespace Quib
