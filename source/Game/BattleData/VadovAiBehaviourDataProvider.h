/*
 * Declares the source of AI behaviours for the battle, which loads them by id from the stats
 * bundle and owns a cache of the results.
 */
#pragma once

#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Game/BattleData/BattleDataAssets.h"

namespace Quib {

struct AiBehaviourConditionAsset;

// The behaviours of computer-controlled fighters, from the stats bundle.
class VadovAiBehaviourDataProvider : public Battle::IVadovAIBehaviorDataProvider {
 public:
  explicit VadovAiBehaviourDataProvider(std::string version) : _version(std::move(version)) {}
  const std::string& Version() const override { return _version; }
  // Returns a reference to a shared pointer; copy the pointer to keep the behaviour independently
  // of this provider.
  const std::shared_ptr<const Battle::VadovAIBehavior>& GetBehaviorData(std::string_view behaviorId) override;
  Engine::Ref<AiBehaviourConditionAsset> LoadAiBehaviourConditionAsset(std::string_view behaviorId) const;

 private:
  // Fixed for the provider's lifetime, so another version needs a new provider.
  const std::string _version;
  BattleDataCache<Battle::VadovAIBehavior> _behaviorsCache;
};

}  // namespace Quib
