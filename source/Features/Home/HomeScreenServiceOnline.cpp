#include "source/Features/Home/HomeScreenServiceOnline.h"

#include "protocol/endpoints/engagement.h"
#include "protocol/home_screen.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<HomeScreenServiceOnline> _entry(32);

CharactersSlotsData::CharactersSlotsData(const Client::THomeScreenSlotResponse& record) {
  for (const auto& [slotId, slot] : record.DefaultSlotMapping) {
    const std::vector<std::string>& characters = slot.RequiredCharacterList;
    Default[slotId] = {characters.begin(), characters.end()};
  }
  for (const auto& [slotId, events] : record.LiveOpsEventsSlotMapping) {
    std::vector<LiveOpsCharacter>& characters = Override[slotId];
    for (const auto& event : events.Slots) characters.push_back({event.CharacterIdentifier, event.Priority});
    std::ranges::stable_sort(characters, {}, &LiveOpsCharacter::Priority);
  }
}

std::vector<std::string> CharactersSlotsData::GetOverrideCharacters(const std::string& slotId) const {
  std::vector<std::string> ids;
  if (const auto slot = Override.find(slotId); slot != Override.end()) {
    for (const LiveOpsCharacter& character : slot->second) {
      if (!character.Id.empty()) ids.push_back(character.Id);
    }
  }
  return ids;
}

void HomeScreenServiceOnline::GetCharacterSlots(Engine::Callback<void(const CharactersSlotsData&)> callback) {
  Call<Client::GetSlots>({.Group = EServiceErrorGroup::HomeScreenCharactersSlots},
                         [callback = std::move(callback)](const Client::THomeScreenSlotResponse& response) {
                           callback(CharactersSlotsData(response));
                         });
}

}  // namespace Quib
