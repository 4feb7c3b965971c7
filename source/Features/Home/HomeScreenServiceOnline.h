#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct THomeScreenSlotResponse;
}

// Which characters may stand in which place of the town.
struct CharactersSlotsData {
  struct LiveOpsCharacter {
    std::string Id;
    int32_t Priority = 0;  // lower first
  };
  std::map<std::string, std::set<std::string>> Default;           // by slot
  std::map<std::string, std::vector<LiveOpsCharacter>> Override;  // by slot; they come before the default ones

  CharactersSlotsData() = default;
  explicit CharactersSlotsData(const Client::THomeScreenSlotResponse& record);
  std::vector<std::string> GetOverrideCharacters(const std::string& slotId) const;  // in the order of their priority
};

class HomeScreenServiceOnline : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  void Initialize() override { Status = EStatus::Ready; }
  void GetCharacterSlots(Engine::Callback<void(const CharactersSlotsData&)> callback);
};

}  // namespace Quib
