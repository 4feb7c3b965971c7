#pragma once

#include "framework/Locator/Singleton.h"
#include "sdk/core/ProvidersApi.h"
#include "source/Features/InAppMessages/BattleRuleAttributesProcessor.h"

namespace Quib {

// Provides attributes of the player for the publisher's rules, such as "User:player.level" or
// "User:character.selected.rank".
class QuibAttributesProvider : public Engine::Object,
                               public Kestrix::IAttributesProvider,
                               public Morvent::Singleton<QuibAttributesProvider> {
 public:
  void Publish();     // from then on messages for the player's device can be fetched
  void Initialize();  // called as soon as the facades exist
  void Reset() { _isInitialized = false; }

  Engine::Any Get(const std::string& key) override;  // empty if the key is unknown, or has no value now
  Engine::ValueMap GetAllAttributes() override;      // of the device

 private:
  friend Morvent::Singleton<QuibAttributesProvider>;
  QuibAttributesProvider() = default;

  BattleRuleAttributesProcessor _battles;
  bool _isInitialized = false;
};

}  // namespace Quib
