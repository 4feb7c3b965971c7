/*
 * Builds AI behaviours from their condition assets on request and hands out references to the
 * cached pointers.
 */
#include "source/Game/BattleData/VadovAiBehaviourDataProvider.h"

#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/BattleData/AiBehaviourConditionAsset.h"

namespace Quib {

using Battle::VadovAIBehavior;

const std::shared_ptr<const VadovAIBehavior>& VadovAiBehaviourDataProvider::GetBehaviorData(
    std::string_view behaviorId) {
  // The explicit reference return type matters: with a plain auto the lambda would return a copy
  // of the pointer, and the method's reference to it could dangle.
  return _behaviorsCache.FindOrRead(behaviorId, [&]() -> const auto& {
    std::shared_ptr<VadovAIBehavior> behavior;
    if (Engine::Ref<AiBehaviourConditionAsset> asset = LoadAiBehaviourConditionAsset(behaviorId)) {
      behavior = std::make_shared<VadovAIBehavior>(std::string(behaviorId), asset->GetConditions());
    } else {
      QuibDebug::LogError("Unknown AI behaviour: '" + std::string(behaviorId) + "'.");
    }
    // An unknown behaviour is added too, as a null pointer, so callers must check the result.
    return _behaviorsCache.Add(behaviorId, behavior);
  });
}

Engine::Ref<AiBehaviourConditionAsset> VadovAiBehaviourDataProvider::LoadAiBehaviourConditionAsset(
    std::string_view behaviorId) const {
  return BattleDataAssets::LoadFromStats<AiBehaviourConditionAsset>(behaviorId);
}

}  // namespace Quib
