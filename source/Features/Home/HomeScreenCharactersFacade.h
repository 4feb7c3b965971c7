#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

struct HomeScreenCharacterSlotInfo;

// Which characters stand around at home.
class HomeScreenCharactersFacade : public Engine::Object {
 public:
  using CharactersBySlot = std::map<std::string, std::string>;
  using SlotsByCharacter = std::map<std::string, Engine::Ref<HomeScreenCharacterSlotInfo>>;

  void SetupCharacters(const std::vector<std::string>& /*sceneSlots*/,
                       Engine::Callback<void(const CharactersBySlot&)> /*chosen*/) {
    Engine::NotBuilt("HomeScreenCharactersFacade::SetupCharacters");
  }
  SlotsByCharacter GetIntersectedSlots(const CharactersBySlot& /*characters*/,
                                       const std::vector<Engine::Ref<HomeScreenCharacterSlotInfo>>& /*slots*/) const {
    Engine::NotBuilt("HomeScreenCharactersFacade::GetIntersectedSlots");
  }

 protected:
  HomeScreenCharactersFacade() = default;
};

}  // namespace Quib
