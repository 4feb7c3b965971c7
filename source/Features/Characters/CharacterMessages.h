#pragma once

#include <string>

namespace Quib {

// Message: somebody wants the character's level to be raised.
struct OnRequestCharacterLevelUpPopup {
  std::string ItemId;
};

}  // namespace Quib
