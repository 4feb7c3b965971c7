#include "source/Features/InAppMessages/QuibAttributesProvider.h"

#include <map>
#include <ranges>

#include "engine/core/Text.h"
#include "sdk/core/DeviceAttributesProvider.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Features/InAppMessages/TriggerInAppMessageCommand.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Segments = std::vector<std::string>;  // the parts of a key; the first one names the function in the table below

static const QuibSceneManager::ResetStep _reset(11, [] { QuibAttributesProvider::Instance().Reset(); });

void QuibAttributesProvider::Publish() {
  Kestrix::ProvidersApi::SetupProvider<Kestrix::IAttributesProvider>(Engine::Ref<Kestrix::IAttributesProvider>(*this),
                                                                     true);
}

void QuibAttributesProvider::Initialize() {
  _battles.Initialize();
  _isInitialized = true;
  if (const auto messages = Kestrix::Messaging::InAppMessagingPackage::InAppMessageApi) messages->FetchInAppMessages();
}

Engine::ValueMap QuibAttributesProvider::GetAllAttributes() {
  return Kestrix::KestrixServiceFactory::GetService<Kestrix::DeviceAttributesProvider>().GetAllAttributes();
}

// ---- The attributes

static Engine::Any Unknown(const std::string& segment) {
  QuibDebug::LogWarning("Unknown parameter '" + segment + "'.");
  return {};
}
static bool IsLongEnough(const Segments& key, size_t count) {
  if (key.size() < count) QuibDebug::LogError("Invalid parameters length!");
  return key.size() >= count;
}
static bool Is(const std::string& segment, const char* name) { return Engine::ToLower(segment) == name; }

static Engine::Any OfPlayer(const Segments& key) {
  if (!IsLongEnough(key, 2)) return {};
  const auto inventory = The<InventoryFacade>();
  if (Is(key[1], "trophy")) return inventory->Currency.Trophy;
  return Is(key[1], "level") ? Engine::Any(int32_t(inventory->PlayerExperience.Level)) : Unknown(key[1]);
}

static Engine::Any OfInventory(const Segments& key) {
  if (!IsLongEnough(key, 3)) return {};
  const auto inventory = The<InventoryFacade>();
  return Is(key[2], "count") ? Engine::Any(inventory->GetItemQuantity(key[1])) : Unknown(key[2]);
}

static Engine::Any OfCharacter(const Segments& key) {
  if (!IsLongEnough(key, 3)) return {};
  const auto characters = The<CharacterFacade>();
  const auto collection = The<CollectionFacade>();
  std::shared_ptr<CharacterDataInfo> character;
  if (key[1] == "selected") {
    character = collection->GetSelectedCharacterInfo();
  } else {
    characters->TryGetCharacterByName(key[1], character);
  }
  if (key[2] == "rank") return character ? character->Quality() : 0;
  if (key[2] == "unlock") return character && character->Unlocked();
  if (key[2] != "name") return Unknown(key[2]);
  return character ? Engine::Any(character->GameItem->Name()) : Engine::Any();
}

static Engine::Any OfLastDeepLink(const Segments&) {
  const std::string& messageId = TriggerInAppMessageCommand::LastMessageId();
  return messageId.empty() ? Engine::Any() : Engine::Any(messageId);
}

static Engine::Any OfMessage(const Segments& key) {
  if (!IsLongEnough(key, 3)) return {};
  const auto messages = The<InAppMessageService>();
  const auto counter = messages->GetPaymentCounterByMessageId(key[1]);
  return key[2] == "buyable" && counter && counter->IsBuyable();
}

Engine::Any QuibAttributesProvider::Get(const std::string& key) {
  static const std::map<std::string, Engine::Any (*)(const Segments&)> _processors = {{"player", &OfPlayer},
                                                                                      {"character", &OfCharacter},
                                                                                      {"inventory", &OfInventory},
                                                                                      {"deeplink", &OfLastDeepLink},
                                                                                      {"message", &OfMessage}};
  if (!_isInitialized) return {};
  Segments segments;
  for (const auto segment : std::views::split(key, '.')) segments.emplace_back(segment.begin(), segment.end());
  if (segments.empty()) return {};
  if (segments[0] == "battle") return _battles.Process(segments);
  const auto processor = _processors.find(segments[0]);
  return processor == _processors.end() ? Engine::Any() : processor->second(segments);
}

}  // namespace Quib
