#pragma once

#include "source/Features/Characters/Models/GICharacterAttributeData.h"

namespace Quib {

class PlayerItemCharacter;

// The current strength of a character that the player owns. Only boosts have to be applied again.
class PlayerCharacterAttributeData : public GICharacterAttributeData {
 public:
  const std::shared_ptr<PlayerItemCharacter> PlayerItem;

  explicit PlayerCharacterAttributeData(std::shared_ptr<PlayerItemCharacter> playerItem);
  int32_t Level() const override;
  int32_t Quality() const override;
  int32_t Evolution() const override;
  int32_t ActivePromotionLevel() const override;
};

}  // namespace Quib
